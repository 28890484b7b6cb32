using SkiaSharp;
using Svg.Skia;

// Draws the programs' icon: Vantor.ico for Windows, Vantor.png for the window on other systems.
const int HeaderBytes = 6, EntryBytes = 16, BitmapHeaderBytes = 40;
int[] sizes = [16, 24, 32, 48, 64, 256];
using var drawing = new SKSvg();
drawing.Load("tools/IconMaker/Vantor.svg");
File.WriteAllBytes("src/Apps/Vantor.png", ToPng(Draw(128)));
var images = Array.ConvertAll(sizes, size => size < 256 ? ToBitmap(Draw(size)) : ToPng(Draw(size)));

using var file = new BinaryWriter(File.Create("src/Apps/Vantor.ico"));
file.Write([0, 0, 1, 0, (byte)sizes.Length, 0]);
var offset = HeaderBytes + EntryBytes * sizes.Length;
for (var i = 0; i < sizes.Length; i++)
{
    file.Write([(byte)sizes[i], (byte)sizes[i], 0, 0, 1, 0, 32, 0]); // 0 stands for 256
    file.Write(images[i].Length);
    file.Write(offset);
    offset += images[i].Length;
}

foreach (var image in images) file.Write(image);

SKBitmap Draw(int size)
{
    var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul));
    using var canvas = new SKCanvas(bitmap);
    canvas.Scale(size / drawing.Picture!.CullRect.Width);
    canvas.DrawPicture(drawing.Picture);
    return bitmap;
}

static byte[] ToPng(SKBitmap image) => image.Encode(SKEncodedImageFormat.Png, 100).ToArray();

// Older programs read small images only in this format. The rows run upwards, and the mask after them is unused.
static byte[] ToBitmap(SKBitmap image)
{
    var bytes = new MemoryStream();
    using var writer = new BinaryWriter(bytes);
    foreach (var number in (int[])[BitmapHeaderBytes, image.Width, 2 * image.Height, 1 | 32 << 16, 0, 0, 0, 0, 0, 0]) writer.Write(number);
    for (var y = image.Height - 1; y >= 0; y--) writer.Write(image.GetPixelSpan().Slice(y * image.RowBytes, image.RowBytes));
    writer.Write(new byte[image.Height * ((image.Width + 31) / 32 * 4)]);
    return bytes.ToArray();
}
