using Engine;

namespace Renderer;

/// <summary>
/// The photograph with which each start begins. It would take longer than all the rest, so its pixels stay in the data folder
/// as long as theme, program and size are the same.
/// </summary>
static class StartScreenCache
{
    public const string Name = "login";

    static string File => Path.Combine(App.DataFolder, "first.picture");

    /// <summary>Changes with whatever makes the picture.</summary>
    static string Mark(Theme theme, Picture picture) =>
        $"{typeof(StartScreenCache).Module.ModuleVersionId:N}{typeof(Picture).Module.ModuleVersionId:N} {theme.Version} {picture.Width}x{picture.Height}";

    public static byte[]? Read(Theme theme, Picture picture)
    {
        try
        {
            using var reader = new BinaryReader(System.IO.File.OpenRead(File));
            var size = picture.Width * picture.Height * 4;
            return reader.ReadString() == Mark(theme, picture) && reader.ReadBytes(size) is { } pixels && pixels.Length == size ? pixels : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            return null;
        }
    }

    /// <summary>Beside the game, which has better things to do at its start.</summary>
    public static void Keep(Theme theme, Picture picture, byte[] pixels)
    {
        if (!Directory.Exists(App.DataFolder)) return;
        var (file, mark) = (File, Mark(theme, picture));
        Task.Run(() =>
        {
            try
            {
                using (var writer = new BinaryWriter(Disk.Write(file + ".new")))
                {
                    writer.Write(mark);
                    writer.Write(pixels);
                }
                Disk.Move(file + ".new", file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The next start takes it again.
            }
        });
    }
}
