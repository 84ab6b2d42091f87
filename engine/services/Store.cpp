#include "engine/services/Store.hpp"

#include <algorithm>

#include "engine/base/Fields.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

constexpr double kApproval = 30;  // seconds until somebody decides on a deferred purchase

struct Purchase {
  enum class Stage { Deferred, Bought, Confirmed };

  std::string Id, Transaction;
  Stage State = Stage::Bought;

  FIELDS(Purchase, Id, Transaction, State)
};

class StubStore : public Store, public Alive {
 public:
  explicit StubStore(ServiceStubs& stubs) : _stubs(stubs) {
    JsonReader(files::Read(File()).value_or("")).Value(_purchases);
  }

  void Start(std::vector<Product> products, Ref<StoreListener> listener) override {
    _listener = std::move(listener);
    _stubs.Ask(Service::Store, *this, [this, products = std::move(products)](Conduct conduct) {
      if (conduct == Conduct::Fail)
        return Tell([](StoreListener& to) { to.OnStoreFailed("the test store is closed"); });
      Open(products);
    });
  }

  const Product* Find(const std::string& id) const override {
    const auto product = std::ranges::find(_products, id, &Product::Id);
    return product == _products.end() ? nullptr : &*product;
  }

  void Buy(const std::string& id, const std::string& title) override {
    Question question;
    if (CanSell(id)) question = {"Purchase", {title, Find(id)->PriceText}};
    _stubs.Ask(
        Service::Store, *this, [=, this](Conduct conduct) { Decide(id, conduct); }, question);
  }

  void Confirm(const std::string& id) override {
    Purchase* purchase = PurchaseOf(id);
    if (!purchase || purchase->State == Purchase::Stage::Deferred) return;
    purchase->State = Purchase::Stage::Confirmed;
    if (const Product* product = Find(id); product && product->IsConsumable) Forget(id);
    Save();
  }

  void Restore(Ref<Alive> owner, std::function<void(bool)> done) override {
    _stubs.Ask(Service::Store, *this, [=, this](Conduct conduct) {
      if (conduct != Conduct::Fail) ReportAll(Purchase::Stage::Confirmed);
      if (owner) done(conduct != Conduct::Fail);
    });
  }

 private:
  static Path File() { return files::Saved() / "store.json"; }

  void Open(std::vector<Product> products) {
    _products = std::move(products);
    for (Product& product : _products) {
      const int cents = static_cast<int>(Round(product.Price * 100));
      product.PriceText = Format("${0}.{1:D2}", cents / 100, cents % 100);
      product.Currency = "USD";
      product.IsAvailable = true;
    }
    ShowReceipts();
    Tell([](StoreListener& to) { to.OnStoreReady(); });
    ReportAll(Purchase::Stage::Bought);
    for (const Purchase& purchase : _purchases)
      if (purchase.State == Purchase::Stage::Deferred) AwaitApproval(purchase.Id);
  }

  bool CanSell(const std::string& id) { return Find(id) && !PurchaseOf(id); }

  void Decide(const std::string& id, Conduct conduct) {
    if (!CanSell(id)) return Fail(id, "not for sale, or bought already");
    if (conduct == Conduct::Refuse) return Fail(id, "");
    if (conduct == Conduct::Fail) return Fail(id, "the test store doesn't work");

    const bool deferred = conduct == Conduct::Postpone;
    _purchases.push_back({id, files::NewName(files::Saved()).filename(),
                          deferred ? Purchase::Stage::Deferred : Purchase::Stage::Bought});
    if (!Save()) {  // without a record the player would have paid for nothing
      Forget(id);
      ShowReceipts();
      return Fail(id, "the test store can't write its own file");
    }
    if (!deferred) return Sell(id);
    AwaitApproval(id);
    Tell([product = *Find(id)](StoreListener& to) { to.OnDeferred(product); });
  }

  void AwaitApproval(const std::string& id) {
    _stubs.Later(*this, kApproval, [=, this] {
      _stubs.Ask(Service::Store, *this, [=, this](Conduct conduct) { Approve(id, conduct); });
    });
  }

  void Approve(const std::string& id, Conduct conduct) {
    Purchase* purchase = PurchaseOf(id);
    if (!purchase || purchase->State != Purchase::Stage::Deferred) return;
    if (conduct == Conduct::Postpone) return AwaitApproval(id);
    if (conduct == Conduct::Agree) {
      purchase->State = Purchase::Stage::Bought;
      Save();
      return Sell(id);
    }
    Forget(id);
    Save();
    Fail(id, "not approved");
  }

  void ReportAll(Purchase::Stage state) {
    for (const Purchase& purchase : std::vector(_purchases))
      if (purchase.State == state) Report(purchase.Id);
  }

  void Sell(const std::string& id) {
    _stubs.Note("Store", "sold " + id);
    Report(id);
  }

  void Report(const std::string& id) {
    Tell([product = Known(id)](StoreListener& to) { to.OnBought(product); });
  }

  void Fail(const std::string& id, const std::string& reason) {
    Tell([&, product = Known(id)](StoreListener& to) { to.OnBuyFailed(product, reason); });
  }

  /// A copy of the product, for listeners that may confirm it or start the store anew.
  Product Known(const std::string& id) const {
    const Product* const product = Find(id);
    return product ? *product : Product{.Id = id};
  }

  void Tell(const std::function<void(StoreListener&)>& call) {
    if (StoreListener* listener = _listener) call(*listener);
  }

  Purchase* PurchaseOf(const std::string& id) {
    const auto purchase = std::ranges::find(_purchases, id, &Purchase::Id);
    return purchase == _purchases.end() ? nullptr : &*purchase;
  }

  void Forget(const std::string& id) {
    std::erase_if(_purchases, [&](const Purchase& purchase) { return purchase.Id == id; });
  }

  bool Save() {
    ShowReceipts();
    return files::Write(File(), ToText(_purchases));
  }

  void ShowReceipts() {
    for (Product& product : _products) {
      const Purchase* purchase = PurchaseOf(product.Id);
      product.HasReceipt = purchase && purchase->State != Purchase::Stage::Deferred;
      product.IsOpen = purchase && purchase->State != Purchase::Stage::Confirmed;
      product.Transaction = purchase ? purchase->Transaction : "";
    }
  }

  ServiceStubs& _stubs;
  Ref<StoreListener> _listener;
  std::vector<Product> _products;
  std::vector<Purchase> _purchases;
};

}  // namespace

std::unique_ptr<Store> MakeStubStore(ServiceStubs& stubs) { return std::make_unique<StubStore>(stubs); }

}  // namespace engine
