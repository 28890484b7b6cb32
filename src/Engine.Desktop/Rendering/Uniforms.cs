using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Ids of the uniforms that the renderer sets itself.</summary>
internal static class Uniforms
{
    public static readonly int ViewProjection = ShaderNames.Id("viewProjection");
    public static readonly int CameraPosition = ShaderNames.Id("cameraPosition");
    public static readonly int CameraForward = ShaderNames.Id("cameraForward");
    public static readonly int Time = ShaderNames.Id("time");
    public static readonly int Wind = ShaderNames.Id("wind");
    public static readonly int TargetSize = ShaderNames.Id("targetSize");
    public static readonly int ShadowMap = ShaderNames.Id("shadowMap");
    public static readonly int DraftShadowMap = ShaderNames.Id("draftShadowMap");
    public static readonly int MovingShadowMap = ShaderNames.Id("movingShadowMap");
    public static readonly int NearMap = ShaderNames.Id("nearMap");
    public static readonly int WideMap = ShaderNames.Id("wideMap");
    public static readonly int OcclusionMap = ShaderNames.Id("occlusionMap");
    public static readonly int SunViewProjection = ShaderNames.Id("sunViewProjection");
    public static readonly int ShadowScale = ShaderNames.Id("shadowScale");
    public static readonly int AboveArea = ShaderNames.Id("aboveArea");
    public static readonly int ToSun = ShaderNames.Id("toSun");
    public static readonly int SunLight = ShaderNames.Id("sunLight");
    public static readonly int SkyLight = ShaderNames.Id("skyLight");
    public static readonly int BounceLight = ShaderNames.Id("bounceLight");
    public static readonly int Windows = ShaderNames.Id("windows");
    public static readonly int Exposure = ShaderNames.Id("exposure");
    public static readonly int BackdropTop = ShaderNames.Id("backdropTop");
    public static readonly int BackdropBottom = ShaderNames.Id("backdropBottom");
    public static readonly int Source = ShaderNames.Id("source");
    public static readonly int SourceRows = ShaderNames.Id("sourceRows");
    public static readonly int FirstRow = ShaderNames.Id("firstRow");
    public static readonly int BlurStep = ShaderNames.Id("blurStep");
    public static readonly int LinearDepth = ShaderNames.Id("linearDepth");
    public static readonly int ViewScale = ShaderNames.Id("viewScale");
    public static readonly int BloomMap = ShaderNames.Id("bloomMap");
    public static readonly int Bloom = ShaderNames.Id("bloom");
    public static readonly int Threshold = ShaderNames.Id("threshold");
    public static readonly int Background = ShaderNames.Id("background");
    public static readonly int Focus = ShaderNames.Id("focus");
    public static readonly int Vignette = ShaderNames.Id("vignette");
    public static readonly int OldDraft = ShaderNames.Id("oldDraft");
    public static readonly int Opacity = ShaderNames.Id("opacity");
    public static readonly int PatchesOnly = ShaderNames.Id("patchesOnly");
    public static readonly int StaticDepth = ShaderNames.Id("staticDepth");
    public static readonly int ClipToSun = ShaderNames.Id("clipToSun");
    public static readonly int ClipToWorld = ShaderNames.Id("clipToWorld");
    public static readonly int Shapes = ShaderNames.Id("shapes");
    public static readonly int ShadeTint = ShaderNames.Id("shadeTint");
    public static readonly int Window = ShaderNames.Id("window");
    public static readonly int MainTexture = ShaderNames.Id("_MainTex");
}
