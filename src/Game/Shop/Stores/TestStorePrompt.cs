using Korvex.Vantor.System;
using Korvex.Vantor.System.AssetLoading;
using Vantor.Common.Store;

namespace Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

/// <summary>The test store's payment dialog. A change of scene cancels the purchase.</summary>
public sealed class TestStorePrompt : Prompt<bool>
{
    private const string Template = "TestStorePrompt";

    [Authored] private PlainLabel _product = null!;
    [Authored] private PlainLabel _price = null!;

    /// <summary>True when the player chooses to buy.</summary>
    public static async Task<bool> Ask(StoreProductDto product)
    {
        var template = await Assets.LoadAssetAsync<SceneObject>(Template) ?? throw new InvalidOperationException($"'{Template}' cannot be loaded");
        var prompt = Templates.Instantiate(template).GetComponent<TestStorePrompt>()!;
        prompt._product.Text = product.Title ?? "";
        prompt._price.Text = $"{product.CurrencyCode} {product.Price}";
        return await prompt.Answered;
    }
}
