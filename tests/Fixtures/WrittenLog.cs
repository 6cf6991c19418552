namespace Client.Tests;

static class WrittenLog
{
    /// <summary>Returns everything that was logged in a data folder. Also works while the game has the files open.</summary>
    public static string Of(string dataFolder)
    {
        LoggerHelper.Flush();
        return string.Join('\n', Directory.EnumerateFiles(Path.Combine(dataFolder, "log")).Select(Read));
    }

    /// <summary>Returns the text of a file that the game may have open.</summary>
    public static string Read(string file)
    {
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }
}
