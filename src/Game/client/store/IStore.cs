namespace Quorvex.Game;

public enum StoreKind { Consumable, Subscription }

/// <summary>An article as the store sells it.</summary>
/// <param name="Id">The number of its <see cref="AutoGen.ShopItem"/>.</param>
/// <param name="PriceText">For the player to read.</param>
/// <param name="Currency">The ISO code.</param>
public sealed record StoreProduct(string Id, StoreKind Kind, string PriceText, string Currency, decimal Price);

/// <summary>A paid purchase. Until it is confirmed the store reports it again at each start.</summary>
/// <param name="Receipt">The store's proof, for the game server.</param>
public sealed record StorePurchase(string ProductId, string TransactionID, StoreReceipt Receipt);

/// <summary>What a purchase at the store proves.</summary>
/// <param name="Payload">The word of the game server that the purchase was made with.</param>
/// <param name="Account">Who bought. Several players can use one device.</param>
public sealed record StoreReceipt(string Store, string TransactionID, string Payload, int Account);

/// <summary>Takes money for articles. It tells its listener what has come of it, and never decides what the player gets.</summary>
public interface IStore
{
    /// <summary>Begins to sell, and reports purchases that were not confirmed.</summary>
    void Open(IReadOnlyList<(string Id, StoreKind Kind)> products, IStoreListener listener);

    /// <summary>None for an article that is not sold.</summary>
    StoreProduct? Find(string id);

    /// <summary>Asks the player to pay. The listener is told once.</summary>
    void Buy(string id, string payload, int account);

    /// <summary>The goods have arrived: the purchase is over.</summary>
    void Confirm(string transaction);

    /// <summary>The running subscription of an account.</summary>
    StorePurchase? Subscription(int account);
}

public interface IStoreListener
{
    void OnStoreInitialized();
    void OnStorePurchase(StorePurchase purchase);
    void OnStorePurchaseFailed(string productId, string reason);
}
