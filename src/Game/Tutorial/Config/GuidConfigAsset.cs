/*
 * Gives an asset a lasting id on its first write and discards the cached pick lists whenever the
 * asset is read or changed.
 */
using Korvex.Engine.Assets;
using Korvex.Vantor.Global.Tutorial.Authoring;

namespace Korvex.Vantor.Global.Tutorial.Config;

/// <summary>A tutorial asset that other tutorial assets refer to by id.</summary>
public abstract class GuidConfigAsset : DataAsset
{
    [Authored] private string _id = "";

    public new string Id => _id;

    /// <summary>
    /// Replaces an existing id too, after which references to the old one no longer match.
    /// </summary>
    public void CreateNewId() => _id = Guid.NewGuid().ToString();

    public void UpdateData() => TutorialUiDataProvider.Invalidate();

    protected override void OnBeforeWrite()
    {
        if (_id == "") CreateNewId();
    }

    protected override void OnAfterRead() => UpdateData();

    protected override void OnChanged() => UpdateData();
}
