using Engine;

namespace App;

static class DataFolder
{
    public const string LockFile = "running";

    /// <summary>Files that file managers create in any folder that they show.</summary>
    static readonly string[] fileManagerFiles = [".DS_Store", ".directory", "desktop.ini", "Thumbs.db"];

    /// <summary>
    /// Refuses a folder with files of other programs, because the game deletes, replaces and unlocks files in its own folders.
    /// </summary>
    /// <param name="lockFile">The empty file that the game always creates first. A folder with this file already belongs to the game.</param>
    /// <exception cref="FormatException">The folder has other files, or is a file itself.</exception>
    public static void CheckOwner(string folder, string lockFile)
    {
        if (!Path.Exists(folder) || new FileInfo(Path.Combine(folder, lockFile)) is { Exists: true, Length: 0 }) return;
        if (File.Exists(folder)) throw new FormatException($"{folder} is a file. Choose a folder.");
        if (Directory.EnumerateFileSystemEntries(folder, "*", new EnumerationOptions { AttributesToSkip = 0 }).Any(static entry => !fileManagerFiles.Contains(Path.GetFileName(entry))))
            throw new FormatException($"{folder} has files of other programs. Choose a new or empty folder.");
    }

    /// <summary>Creates the folder if necessary, and locks it, so that a second running game cannot overwrite this game's files.</summary>
    /// <returns>The open lock file. Null if the option --show previews a template in an existing folder, since the game may be using this folder.</returns>
    public static FileStream? Open(AppOptions options)
    {
        var folder = Engine.App.DataFolder = Path.GetFullPath(options.Data);
        if (options.Show is not null && File.Exists(Path.Combine(folder, LockFile))) return null;
        try
        {
            // Waits for up to five seconds. If the game restarts itself, the old process may still use the folder for a moment.
            return FolderLock.Acquire(folder, LockFile, TimeSpan.FromSeconds(5));
        }
        catch (IOException e)
        {
            var text = SafeFile.IsInUse(e) ? AppConfig.VERSION_MSG_GAME_RUNS : SafeFile.IsDiskFull(e) ? AppConfig.VERSION_MSG_DISK_FULL : AppConfig.VERSION_MSG_NO_ACCESS;
            // The error message needs a language, but the game has not set one yet.
            FirstLanguage.UseTemporarily(options.Language);
            if (!PublishedBuild.IsPublished) Console.Error.WriteLine($"{folder} cannot be used: {e.Message} Choose another folder with --data.");
            throw new IOException(ProgramTexts.Of(text, folder), e);
        }
    }
}
