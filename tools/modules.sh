# Installs what package-lock.json asks for, unless it is there.
done=node_modules/.package-lock.json
[ "$done" -nt package-lock.json ] && exit
echo "poldra: installing the icons from npm"
npm ci --no-audit --no-fund --loglevel error && touch "$done"
