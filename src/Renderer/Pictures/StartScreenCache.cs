using System.Text;
using SkiaSharp;

namespace Renderer;

/// <summary>
/// Stores the start screen's picture in the data folder, since rendering the picture would be the slowest part of the start. The stored picture is
/// used until the theme, the program or the size changes.
/// </summary>
static class StartScreenCache
{
    public const string Name = "login";

    static string File => Path.Combine(App.DataFolder, "first.picture");

    /// <summary>Identifies the program, the theme and the size for which the picture was painted.</summary>
    static string VersionOf(Theme theme, SKSizeI size) =>
        $"{typeof(StartScreenCache).Module.ModuleVersionId:N}{typeof(Picture).Module.ModuleVersionId:N} {theme.Version} {size.Width}x{size.Height}";

    public static byte[]? Read(Theme theme, SKSizeI size)
    {
        try
        {
            using var reader = new BinaryReader(Disk.Read(File));
            var length = size.Width * size.Height * 4;
            return reader.ReadString() == VersionOf(theme, size) && reader.ReadBytes(length) is { } pixels && pixels.Length == length ? pixels : null;
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            return null;
        }
    }

    /// <summary>Saves the picture on another thread, because the game is busy while it starts.</summary>
    public static void Save(Theme theme, SKSizeI size, byte[] pixels)
    {
        if (!Directory.Exists(App.DataFolder)) return;
        var (file, mark) = (File, VersionOf(theme, size));
        Task.Run(() =>
        {
            try
            {
                Disk.Replace(file, picture =>
                {
                    using var writer = new BinaryWriter(picture, Encoding.UTF8, leaveOpen: true);
                    writer.Write(mark);
                    writer.Write(pixels);
                });
            }
            catch (IOException)
            {
                // Ignores a failed save, since the next start can render the picture again.
            }
        });
    }
}
