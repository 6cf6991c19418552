using SkiaSharp;

namespace Renderer;

public static unsafe class Screenshot
{
    /// <summary>Returns the pixels drawn since the frame began. The caller disposes the bitmap.</summary>
    public static SKBitmap Take()
    {
        var (width, height) = NativeWindow.CurrentSize;
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        var rowSize = width * 4;
        var pixels = new byte[height * rowSize];
        fixed (byte* data = pixels) Gl.ReadPixels(width, height, data);
        // Reverses the rows, since OpenGL starts with the bottom one.
        for (var row = 0; row < height; row++) pixels.AsSpan((height - 1 - row) * rowSize, rowSize).CopyTo(bitmap.GetPixelSpan()[(row * rowSize)..]);
        return bitmap;
    }

    public static void Save(string file)
    {
        // Otherwise, the folder would be renamed to make way for the picture.
        if (Directory.Exists(file)) throw new IOException($"{file} is a folder, so no picture can be saved there.");
        using var picture = Take();
        using var packed = picture.Encode(SKEncodedImageFormat.Png, 90);
        SafeFile.Write(file, packed.SaveTo);
    }
}
