using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Numbers of the values that the renderer itself gives to shaders.</summary>
internal static class Names
{
    public static readonly int ViewProjection = ShaderNames.Id("viewProjection");
    public static readonly int CameraPosition = ShaderNames.Id("cameraPosition");
    public static readonly int CameraForward = ShaderNames.Id("cameraForward");
    public static readonly int Time = ShaderNames.Id("time");
    public static readonly int PictureSize = ShaderNames.Id("pictureSize");
    public static readonly int ShadowMap = ShaderNames.Id("shadowMap");
    public static readonly int NearMap = ShaderNames.Id("nearMap");
    public static readonly int WideMap = ShaderNames.Id("wideMap");
    public static readonly int CornerMap = ShaderNames.Id("cornerMap");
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
    public static readonly int Picture = ShaderNames.Id("picture");
    public static readonly int BlurStep = ShaderNames.Id("blurStep");
    public static readonly int Distances = ShaderNames.Id("distances");
    public static readonly int ViewScale = ShaderNames.Id("viewScale");
    public static readonly int GlowMap = ShaderNames.Id("glowMap");
    public static readonly int Glow = ShaderNames.Id("glow");
    public static readonly int Threshold = ShaderNames.Id("threshold");
    public static readonly int Background = ShaderNames.Id("background");
    public static readonly int Focus = ShaderNames.Id("focus");
    public static readonly int Vignette = ShaderNames.Id("vignette");
    public static readonly int MainTexture = ShaderNames.Id("_MainTex");
}
