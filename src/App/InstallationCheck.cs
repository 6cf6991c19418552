using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Checks whether the files next to the program exist. They are missing if a virus scanner has removed them, or if the player has not unpacked the
/// whole folder.
/// </summary>
static class InstallationCheck
{
    static readonly string[] libraries = ["SDL3", "libSkiaSharp", "libHarfBuzzSharp", "lua54", "e_sqlite3"];

    /// <exception cref="IOException">A part is missing. The message is in the player's language.</exception>
    public static void Run()
    {
        var missing = !Directory.Exists(Engine.App.PackageFolder) ? Engine.App.PackageFolder
            : Array.Find(libraries, static library => !NativeLibrary.TryLoad(library, typeof(InstallationCheck).Assembly, null, out _));
        if (missing is null) return;
        FirstLanguage.UseTemporarily(null);
        throw new IOException(ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, missing));
    }
}
