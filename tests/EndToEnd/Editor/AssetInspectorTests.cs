using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Utilities.AssetGroups.Config;
using Korvex.Utilities.AssetInspectors;

namespace Korvex.Vantor.EndToEnd.Editor;

public sealed class AssetInspectorTests : IDisposable
{
    private readonly TestHost _host = TestHost.OfContent("AssetInspector");

    private static SceneObject Stand => Find.Named("Stand")!;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Category_and_filter_leave_one_asset_on_the_stand()
    {
        WaitFor("House_ApartmentHouse");
        Choose("Category", "Trees");
        WaitFor("Tree_Apple1");
        var all = Control<Dropdown>("Asset").Options.Count;

        foreach (var typed in new[] { "B", "BI", "BIRCH" }) Control<TextField>("Filter").Text = typed;
        WaitFor("Tree_Birch1");
        Assert.Equal(["Tree_Birch1", "Tree_Birch1_Autumn", "Tree_Birch2"], Control<Dropdown>("Asset").Options);
        Assert.Single(Stand.Children);

        Control<TextField>("Filter").Text = "nothing";
        _host.Run(5);
        Assert.Empty(Stand.Children);
        Assert.True(_host.Ui.IsVisible("Asset/NoMatch"));

        Control<TextField>("Filter").Text = "";
        WaitFor("Tree_Apple1");
        Assert.Equal(all, Control<Dropdown>("Asset").Options.Count);
        Assert.Empty(_host.Log.Errors);
    }

    [Fact]
    public void A_channel_changes_only_the_assets_own_materials()
    {
        WaitFor("House_ApartmentHouse");
        var renderer = Stand.GetComponentInChildren<MeshRenderer>()!;
        var ownShader = renderer.MaterialOf(0).Shader;

        Choose("Channel", "Surface");
        Assert.Equal(("InspectorChannels", 2f), (renderer.MaterialOf(0).Shader.Name, renderer.MaterialOf(0).Values.GetFloat("_Show")));
        Assert.Same(ownShader, Material.Standard.Shader);

        Choose("Channel", "None");
        Assert.Same(ownShader, renderer.MaterialOf(0).Shader);

        Choose("Channel", "Normal");
        Choose("Asset", "House_Bakery");
        WaitFor("House_Bakery");
        Assert.Equal(0, Control<Dropdown>("Channel").Value);
        Assert.Same(ownShader, Stand.GetComponentInChildren<MeshRenderer>()!.MaterialOf(0).Shader);
    }

    [Fact]
    public void The_controls_choose_the_ground_and_move_camera_and_stand()
    {
        WaitFor("House_ApartmentHouse");
        Choose("Ground", "Autumn");
        Control<Slider>("Tilt").Value = 30;
        Control<Slider>("Zoom").Value = 40;
        Control<Slider>("Rotation").Value = 90;

        Assert.Equal("Autumn", Assert.Single(Find.Named("Grounds")!.Children, static ground => ground.IsActive).Name);
        var offset = Camera.Main!.Transform.Position - Find.Named("Rig")!.Transform.Position;
        Assert.Equal(40, offset.Length(), 0.01);
        Assert.Equal(20, offset.Y, 0.01);
        Assert.Equal(1, Vector3.Dot(Stand.Transform.Forward, Vector3.UnitX), 0.001);
    }

    [Fact]
    public void Every_listed_address_exists()
    {
        var listed = _host.Load<AssetGroupConfig>("InspectorAssetGroups")!.AssetCategories.SelectMany(static category => category.Addresses);

        Assert.All(listed, asset => Assert.Single(_host.Host.Services.Catalogue.Find(asset.address)));
    }

    private static T Control<T>(string name)
        where T : class => Find.Named("Inspector")!.FindChild($"Panel/{name}")!.GetComponent<T>()!;

    private static void Choose(string name, string option) => Control<Dropdown>(name).Value = Control<Dropdown>(name).Options.ToList().IndexOf(option);

    private void WaitFor(string address)
    {
        _host.RunUntil(() => AssetInspectorSettings.CurrentAssetObject?.Name.StartsWith(address, StringComparison.Ordinal) == true);
        _host.Run(5);
    }
}
