using Korvex.Engine.Devices;

namespace Korvex.Vantor.Utilities;

/// <summary>Turns lengths on the screen into centimetres.</summary>
public static class ScreenSizeUtils
{
    public const float INCH_TO_CM = 2.54f;

    private static DeviceProfile Device => Machine.Device;

    /// <summary>The window's size in pixels.</summary>
    public static Vector2 ScreenSize => Device.ScreenSize;

    /// <summary>1 when the display does not report its DPI.</summary>
    public static float GetDpi() => Device.DotsPerInch > float.Epsilon ? Device.DotsPerInch : 1f;

    public static float PixelToCm(float pixel) => pixel / GetDpi() * INCH_TO_CM;

    public static Vector2 PixelToCm(Vector2 pixel) => new(PixelToCm(pixel.X), PixelToCm(pixel.Y));

    /// <param name="percentage">Fraction of the display's height (not the window's), from 0 to 1.</param>
    public static float HeightPercentageToCm(float percentage) => PixelToCm(Device.DisplayHeight) * percentage;
}
