using System.Security.Cryptography;
using System.Text;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Serializer;
using Vantor.Common.Store;

namespace Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

/// <summary>The billing plugin: buys from the test store over HTTP and reports through events on the main thread.</summary>
/// <param name="address">The store's base address; null when there is no store.</param>
/// <param name="installationSecret">The buyer's account derives from it; the store never sees the secret itself.</param>
/// <param name="confirm">Asks the player whether to buy the product.</param>
public sealed class TestStorePlugin(string? address, string installationSecret, Func<StoreProductDto, Task<bool>> confirm) : IDisposable
{
    /// <summary>The response code of a purchase that the player cancelled. Refusals by the store carry their HTTP status.</summary>
    public const int Cancelled = 1;

    /// <summary>The response code of every failure without an HTTP status.</summary>
    public const int Failed = 2;

    private static readonly ILogger _logger = LoggerProvider.Get<TestStorePlugin>();

    private readonly Dictionary<string, string> _orderIdByProduct = [];
    private RestServiceAsync? _client;
    private string _publicKey = "";
    private Task _consuming = Task.CompletedTask;

    public event Action? BillingSupported;

    public event Action<string>? BillingNotSupported;

    /// <summary>The open purchases and the details of the requested products.</summary>
    public event Action<List<StorePurchaseDto>, List<StoreProductDto>>? QueryInventorySucceeded;

    public event Action<string>? QueryInventoryFailed;

    public event Action<StorePurchaseDto>? PurchaseSucceeded;

    /// <summary>The message and the response code.</summary>
    public event Action<string, int>? PurchaseFailed;

    private RestServiceAsync Client => _client ?? throw new InvalidOperationException("Billing is not initialized");

    public void Initialize(string publicKey)
    {
        if (Connect(publicKey) is { } error) BillingNotSupported?.Invoke(error);
        else BillingSupported?.Invoke();
    }

    public void QueryInventory(string[] productIds) => TaskRunner.Start(Query(productIds));

    public void PurchaseProduct(string productId) => TaskRunner.Start(Purchase(productId));

    /// <summary>Closes the product's open order, so that it can be bought again. A failure leaves the order open.</summary>
    public void ConsumeProduct(string productId)
    {
        if (_orderIdByProduct.Remove(productId, out var orderId)) _consuming = Task.WhenAll(_consuming, Consume(orderId));
    }

    public void Dispose()
    {
        // Requests that this aborts must not report to a game that has been torn down.
        QueryInventoryFailed = null;
        PurchaseFailed = null;
        _client?.Dispose();
    }

    /// <summary>Returns the reason when billing is not possible.</summary>
    private string? Connect(string publicKey)
    {
        if (address is null) return "No store is configured";
        if (!StoreSignature.IsPublicKey(publicKey)) return "The store key is not an RSA public key";

        _publicKey = publicKey;
        var options = new RestOptions { BaseUri = address };
        options.Headers[StoreRoutes.AccountHeader] = Convert.ToHexString(HMACSHA256.HashData(Encoding.UTF8.GetBytes(installationSecret), "store"u8));
        try
        {
            _client ??= new RestServiceAsync(options, new ProtobufRestSerializer(typeof(StoreRoutes).Assembly), null);
            return null;
        }
        catch (ArgumentException)
        {
            return "The store's address must be https, or http on this machine";
        }
    }

    private async Task Query(string[] productIds)
    {
        try
        {
            // The start-up waits for both answers.
            var products = GetProducts();
            var purchases = GetOpenPurchases();
            await Task.WhenAll(products, purchases);
            QueryInventorySucceeded?.Invoke(await purchases, (await products).FindAll(product => productIds.Contains(product.ProductId)));
        }
        catch (Exception exception)
        {
            QueryInventoryFailed?.Invoke(exception.Message);
        }
    }

    private async Task Purchase(string productId)
    {
        try
        {
            // An order that is paid but still open is reported again: the player must not pay twice, and the store would refuse.
            await _consuming;
            var purchase = await FindOpenPurchase(productId) ?? await AskAndBuy(productId);
            if (purchase is null) PurchaseFailed?.Invoke("Cancelled by the player", Cancelled);
            else PurchaseSucceeded?.Invoke(purchase);
        }
        catch (Exception exception)
        {
            PurchaseFailed?.Invoke(exception.Message, exception is Error error ? (int)error.StatusCode : Failed);
        }
    }

    private async Task<StorePurchaseDto?> AskAndBuy(string productId)
    {
        var product = (await GetProducts()).Find(product => product.ProductId == productId)
            ?? throw new Error("The store does not sell this product", statusCode: 404, isTimeout: false);
        if (!await confirm(product)) return null;

        try
        {
            return Accept(await Client.MakeRequest<StorePurchaseDto>(
                new Request { Path = StoreRoutes.Purchases, Method = HttpMethod.Post, Data = new StorePurchaseRequest { ProductId = productId } }));
        }
        catch (Error error) when (error.IsTimeout)
        {
            // The store may have charged the player before its response was lost.
            if (await FindOpenPurchase(productId) is { } paid) return paid;
            throw;
        }
    }

    private async Task<StorePurchaseDto?> FindOpenPurchase(string productId) => (await GetOpenPurchases()).Find(open => open.ProductId == productId);

    private async Task<List<StoreProductDto>> GetProducts()
    {
        var response = await Client.MakeRequestWithoutData<StoreProductsResponse>(StoreRoutes.Products, HttpMethod.Get);
        return [.. (response.Products ?? []).DistinctBy(static product => product.ProductId)];
    }

    private async Task<List<StorePurchaseDto>> GetOpenPurchases() =>
        ((await Client.MakeRequestWithoutData<StorePurchasesResponse>(StoreRoutes.Purchases, HttpMethod.Get)).Purchases ?? []).ConvertAll(Accept);

    private StorePurchaseDto Accept(StorePurchaseDto purchase)
    {
        if (StoreSignature.Verify(_publicKey, purchase.Receipt) is not { } order || order.ProductId != purchase.ProductId)
            throw new InvalidDataException("The store's receipt does not match the store key");
        _orderIdByProduct[order.ProductId] = order.OrderId;
        return purchase;
    }

    private async Task Consume(string orderId)
    {
        try
        {
            await Client.MakeRequestWithoutData(StoreRoutes.BuildPurchase(orderId), HttpMethod.Delete);
        }
        catch (Error error)
        {
            _logger.Warn("An order could not be consumed and stays open: {0}", error.Message);
        }
    }
}
