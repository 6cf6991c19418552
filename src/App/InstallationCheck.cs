using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Checks whether the libraries next to the program can be loaded. They are missing if a virus scanner has removed them, or if the player has not
/// unpacked the whole folder.
/// </summary>
static class InstallationCheck
{
    static readonly string[] libraries = ["SDL3", "libSkiaSharp", "libHarfBuzzSharp", "lua54", "e_sqlite3"];

    /// <exception cref="IOException">A library is missing. The message is in the player's language.</exception>
    public static void Run()
    {
        if (Array.Find(libraries, static library => !NativeLibrary.TryLoad(library, typeof(InstallationCheck).Assembly, null, out _)) is not { } missing) return;
        FirstLanguage.UseTemporarily(null);
        throw new IOException(ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, missing));
    }
}
