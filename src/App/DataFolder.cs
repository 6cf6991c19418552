using Client;
using Engine;

namespace App;

/// <summary>The folder that the game writes to.</summary>
static class DataFolder
{
    /// <summary>Creates the folder if necessary, and reserves it for this game.</summary>
    /// <returns>An open file that reserves the folder. Null if the game only shows a template.</returns>
    public static FileStream? Open(AppOptions options)
    {
        var folder = Engine.App.DataFolder = Path.GetFullPath(options.Data);
        if (PublishedBuild.IsPublished) Superuser.GiveWayToOwner(folder);
        TryToWrite(folder, options.Language);
        return options.Show is null ? Claim(folder, options.Language) : null;
    }

    static void TryToWrite(string folder, string? language)
    {
        try
        {
            ReadOnlyFlags.Clear(folder);
            Directory.CreateDirectory(folder);
            new FileStream(Path.Combine(folder, $"{Guid.NewGuid()}"), FileMode.CreateNew, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose).Dispose();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw Fault(Disk.IsFull(e) ? AppConfig.VERSION_MSG_DISK_FULL : AppConfig.VERSION_MSG_NO_ACCESS, folder, language);
        }
    }

    /// <summary>Two running games would overwrite each other's files. A game that restarts itself may need a moment to end.</summary>
    static FileStream Claim(string folder, string? language)
    {
        try
        {
            return FolderLock.Acquire(Path.Combine(folder, "running"), TimeSpan.FromSeconds(5));
        }
        catch (IOException)
        {
            throw Fault(AppConfig.VERSION_MSG_GAME_RUNS, folder, language);
        }
        catch (UnauthorizedAccessException)
        {
            // The folder was copied from another computer and still belongs to its previous owner.
            throw Fault(AppConfig.VERSION_MSG_NO_ACCESS, folder, language);
        }
    }

    /// <summary>Nothing is loaded yet, so the language must be set for the message.</summary>
    static IOException Fault(string text, string folder, string? language)
    {
        FirstLanguage.UseTemporarily(language);
        if (!PublishedBuild.IsPublished) Console.Error.WriteLine($"{folder} cannot be used. Choose another folder with --data.");
        return new IOException(ProgramTexts.Of(text, folder));
    }
}
