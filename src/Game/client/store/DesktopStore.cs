using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Quorvex.Game;

/// <summary>
/// The store on computers. It takes no money, and says so; in everything else it is as strict as one that does: what was bought is
/// on the disk before anybody hears of it, and stays there until it is confirmed.
/// </summary>
public sealed class DesktopStore : Component, IStore
{
    private const string Name = "Desktop", Cancelled = "UserCancelled";
    private const int SubscriptionDays = 30;

    private readonly Dictionary<string, StoreProduct> products = [];
    private List<Sale> sales = [];
    private IStoreListener listener = null!;

    public void Open(IReadOnlyList<(string Id, StoreKind Kind)> products, IStoreListener listener)
    {
        this.listener = listener;
        foreach (var (id, kind) in products)
            if (AutoGen.ShopItem.Resolve(int.Parse(id, CultureInfo.InvariantCulture)) is { } item)
                this.products[id] = new(id, kind, "", "USD", item.CostValue - 0.01m);
        sales = Read();
        StartTask(Begin());
    }

    /// <summary>The price is written as in the language of now.</summary>
    public StoreProduct? Find(string id) =>
        products.GetValueOrDefault(id) is { } product ? product with { PriceText = Text.Of($"$\u00A0{product.Price:0.00}") } : null;

    public void Buy(string id, string payload, int account) => StartTask(Sell(Find(id)!, payload, account));

    public void Confirm(string transaction)
    {
        if (sales.Find(sale => sale.Transaction == transaction) is not { } sale)
            return;
        sale.IsConfirmed = true;
        sales.RemoveAll(old => old.IsConfirmed && !Runs(old));
        // Else the next start reports it again, and the server knows it.
        TrySave(out _);
    }

    public StorePurchase? Subscription(int account) =>
        sales.FindLast(sale => sale.Account == account && Runs(sale)) is { } running ? running.ToPurchase() : null;

    private static string PathOfSales => Path.Combine(Platform.DataFolder, "store.json");

    private bool Runs(Sale sale) =>
        Find(sale.Product) is { Kind: StoreKind.Subscription } && Lookups.UnixNow < sale.Date + TimeSpan.FromDays(SubscriptionDays).TotalSeconds;

    private IEnumerator Begin()
    {
        yield return null;
        listener.OnStoreInitialized();
        foreach (var sale in sales.Where(sale => !sale.IsConfirmed).ToArray())
            listener.OnStorePurchase(sale.ToPurchase());
    }

    private IEnumerator Sell(StoreProduct product, string payload, int account)
    {
        var item = AutoGen.ShopItem.Resolve(int.Parse(product.Id, CultureInfo.InvariantCulture))!;
        var question = UIMessage.Ask(KSGlobalString.STORE_QUESTION, yes: KSGlobalString.STORE_BUY, values: [QXLocalization.Get(item.NameID), product.PriceText]);
        yield return question;
        if (!question.IsYes)
        {
            listener.OnStorePurchaseFailed(product.Id, Cancelled);
            yield break;
        }
        var sale = new Sale
        {
            Product = product.Id,
            Transaction = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)),
            Payload = payload,
            Account = account,
            Date = Lookups.UnixNow,
        };
        sales.Add(sale);
        if (TrySave(out var reason))
        {
            listener.OnStorePurchase(sale.ToPurchase());
            yield break;
        }
        sales.Remove(sale);
        listener.OnStorePurchaseFailed(product.Id, reason);
    }

    private bool TrySave(out string reason)
    {
        reason = "";
        try
        {
            SafeFile.Write(PathOfSales, Encoding.UTF8.GetBytes(Json.Write(sales)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            reason = error.Message;
            Log.Warning($"[DesktopStore] {PathOfSales} cannot be written: {reason}");
        }
        return reason.Length == 0;
    }

    /// <summary>A damaged list is kept aside: somebody may have paid for what is in it.</summary>
    private static List<Sale> Read()
    {
        var path = PathOfSales;
        if (!File.Exists(path))
            return [];
        if (Json.TryRead<List<Sale>>(File.ReadAllText(path), out var sales) && sales.TrueForAll(sale => sale is { Product: not null, Transaction: not null }))
            return sales;
        Log.Error($"[DesktopStore] {path} is damaged and is set aside");
        File.Move(path, path + ".damaged", overwrite: true);
        return [];
    }

    private sealed class Sale
    {
        public string Product = "", Transaction = "", Payload = "";
        public int Account;
        public long Date;
        public bool IsConfirmed;

        public StorePurchase ToPurchase() => new(Product, Transaction, new(Name, Transaction, Payload, Account));
    }
}
