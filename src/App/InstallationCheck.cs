using System.Runtime.InteropServices;

namespace App;

/// <summary>
/// Checks whether the files next to the program exist. They are missing if a virus scanner has removed them, or if the player has not unpacked the
/// whole folder.
/// </summary>
static class InstallationCheck
{
    static readonly string[] libraries = ["SDL3", "libSkiaSharp", "libHarfBuzzSharp", "lua54", "e_sqlite3"];

    /// <exception cref="IOException">A part is missing, or this Linux is too old for it. The message is in the player's language.</exception>
    public static void Run()
    {
        if (!Directory.Exists(Engine.App.PackageFolder)) throw ErrorOf(AppConfig.VERSION_MSG_DAMAGED, Engine.App.PackageFolder);
        foreach (var library in libraries)
        {
            try
            {
                NativeLibrary.Load(library, typeof(InstallationCheck).Assembly, null);
            }
            catch (Exception e) when (e is DllNotFoundException or BadImageFormatException)
            {
                // .NET also runs on versions of Linux that are too old for the libraries.
                throw ErrorOf(e.Message.Contains("GLIBC_", StringComparison.Ordinal) ? AppConfig.VERSION_MSG_OLD_LINUX : AppConfig.VERSION_MSG_DAMAGED, library);
            }
        }
    }

    static IOException ErrorOf(string key, string part)
    {
        FirstLanguage.UseTemporarily(null);
        return new IOException(ProgramTexts.Of(key, part));
    }
}
