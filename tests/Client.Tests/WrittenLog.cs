namespace Client.Tests;

static class WrittenLog
{
    /// <summary>All that a game has logged in its data folder so far, also while it goes on: some systems ask readers to allow for that.</summary>
    public static string Of(string dataFolder)
    {
        LoggerHelper.Flush();
        return string.Join('\n', Directory.EnumerateFiles(Path.Combine(dataFolder, "log")).Select(Read));
    }

    static string Read(string file)
    {
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }
}
