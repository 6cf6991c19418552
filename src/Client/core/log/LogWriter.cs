using System.Text;

namespace Client;

/// <summary>
/// Appends records to one file a day. The caller does not wait: a worker writes, record by record, under one lock.
/// Whatever the disk does, the game goes on.
/// </summary>
public sealed class LogWriter : IDisposable
{
    const int DaysKept = 7;

    /// <summary>No day of play comes near either. Something that fails without end must not fill disk and memory.</summary>
    const long LargestFile = 32 << 20;
    const int MaxWaiting = 20_000;

    static readonly object m_locker = new();

    readonly string m_logPath = App.DataFolder + "/log/";
    readonly string m_logFileName = "log_{0}.txt";
    readonly string m_logFilePath;
    readonly Queue<string> waiting = new();
    FileStream? m_fs;
    bool isWriting;
    bool isFailing;

    public LogWriter()
    {
        m_logFilePath = m_logPath + MakeLogFilename(DateTime.Now);
        try
        {
            Disk.CreateFolder(m_logPath);
            ClearHistoryLog();
            // Without a buffer of its own, so that a record which does not fit on the disk is not tried again with the next.
            m_fs = Disk.Write(m_logFilePath, FileMode.Append, FileShare.ReadWrite | FileShare.Delete, buffer: 0);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Report(e);
        }
    }

    public string MakeLogFilename(DateTime date) => string.Format(m_logFileName, date.ToString("yyyyMMdd"));

    /// <summary>Deletes every file of the folder whose name sorts at or before that of the day a week back.</summary>
    public void ClearHistoryLog()
    {
        if (!Directory.Exists(m_logPath)) return;
        var cutoff = MakeLogFilename(DateTime.Now.AddDays(-DaysKept));
        foreach (var file in Directory.GetFiles(m_logPath))
        {
            if (string.CompareOrdinal(Path.GetFileName(file), cutoff) <= 0) Delete(file);
        }
    }

    static void Delete(string file)
    {
        try
        {
            Disk.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Report(e);
        }
    }

    public void WriteLog(string msg)
    {
        lock (waiting)
        {
            if (waiting.Count < MaxWaiting) waiting.Enqueue(msg);
            if (isWriting) return;
            isWriting = true;
        }
        ThreadPool.UnsafeQueueUserWorkItem(static writer => writer.WriteAll(), this, preferLocal: false);
    }

    /// <summary>Writes what waits within this call.</summary>
    public void Flush() => WriteAll();

    void WriteAll()
    {
        // The lock spans taking a record and writing it, which keeps the order.
        lock (m_locker)
        {
            while (Next() is { } msg) Write(msg);
        }
    }

    string? Next()
    {
        lock (waiting)
        {
            if (waiting.TryDequeue(out var msg)) return msg;
            isWriting = false;
            return null;
        }
    }

    void Write(string msg)
    {
        if (m_fs is null) return;
        try
        {
            // Even its length cannot be had of a disk that was pulled out.
            if (m_fs.Length >= LargestFile) return;
            m_fs.Write(Encoding.UTF8.GetBytes(msg + "\n"));
            if (m_fs.Length >= LargestFile) m_fs.Write("The log of this day is full.\n"u8);
            isFailing = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Once is enough while it lasts.
            if (!isFailing) Report(e);
            isFailing = true;
        }
    }

    // Straight to the console: the engine's log would come back here as a new record.
    static void Report(Exception e) => Console.Error.WriteLine($"log file: {e.Message}");

    public void Dispose()
    {
        Flush();
        lock (m_locker)
        {
            m_fs?.Dispose();
            m_fs = null;
        }
    }
}
