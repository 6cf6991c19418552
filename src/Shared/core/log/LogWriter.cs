using System.Text;

namespace Shared;

/// <summary>Appends log records to one file per day, in order and on a background thread. Disk errors never disturb the game.</summary>
public sealed class LogWriter : IDisposable
{
    const int DaysKept = 7;

    /// <summary>
    /// The limits for the size of the log file, and for the number of records that wait to be written. A day of play stays far below both limits.
    /// Without them, an endless series of errors could fill the disk or the memory.
    /// </summary>
    const long MaxFileSize = 32 << 20;
    const int MaxWaitingRecords = 20_000;

    static readonly object m_locker = new();

    readonly string m_logPath = App.DataFolder + "/log/";
    readonly string m_logFileName = "log_{0}.txt";
    readonly string m_logFilePath;
    readonly Queue<string> waitingRecords = new();
    FileStream? m_fs;
    bool isWriting;
    bool isFailing;

    public LogWriter()
    {
        m_logFilePath = m_logPath + MakeLogFilename(DateTime.Now);
        // Without a data folder, as in tools, the path would be "/log/", which has files of other programs.
        if (App.DataFolder.Length == 0) return;
        try
        {
            Disk.CreateFolder(m_logPath);
            ClearHistoryLog();
            // Opens the file without a buffer. After a failed write on a full disk, a buffer would keep the record and write it again together with
            // the next one.
            m_fs = Disk.Write(m_logFilePath, FileMode.Append, FileShare.ReadWrite | FileShare.Delete, buffer: 0);
        }
        catch (IOException e)
        {
            Report(e);
        }
    }

    public string MakeLogFilename(DateTime date) => string.Format(m_logFileName, date.ToString("yyyyMMdd"));

    /// <summary>
    /// Deletes log files that are older than a week. Players can choose the data folder, so this folder may also contain files of other programs.
    /// </summary>
    public void ClearHistoryLog()
    {
        if (!Directory.Exists(m_logPath)) return;
        var cutoff = MakeLogFilename(DateTime.Now.AddDays(-DaysKept));
        // With these options, "?" does not also stand for a missing character.
        foreach (var file in Directory.GetFiles(m_logPath, string.Format(m_logFileName, "????????"), new EnumerationOptions()))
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
        catch (IOException e)
        {
            Report(e);
        }
    }

    public void WriteLog(string msg)
    {
        lock (waitingRecords)
        {
            if (waitingRecords.Count < MaxWaitingRecords) waitingRecords.Enqueue(msg);
            if (isWriting) return;
            isWriting = true;
        }
        ThreadPool.UnsafeQueueUserWorkItem(static writer => writer.WriteAll(), this, preferLocal: false);
    }

    public void Flush() => WriteAll();

    void WriteAll()
    {
        // Holds this lock while records are taken from the queue and written, so that they stay in order.
        lock (m_locker)
        {
            while (Next() is { } msg) Write(msg);
        }
    }

    string? Next()
    {
        lock (waitingRecords)
        {
            if (waitingRecords.TryDequeue(out var msg)) return msg;
            isWriting = false;
            return null;
        }
    }

    void Write(string msg)
    {
        if (m_fs is null) return;
        try
        {
            SafeFile.Run(() => Append(m_fs, msg));
            isFailing = false;
        }
        catch (IOException e)
        {
            if (!isFailing) Report(e);
            isFailing = true;
        }
    }

    static void Append(FileStream file, string msg)
    {
        if (file.Length >= MaxFileSize) return;
        file.Write(Encoding.UTF8.GetBytes(msg + "\n"));
        if (file.Length >= MaxFileSize) file.Write("This log file is full. Nothing more is logged today.\n"u8);
    }

    // Writes to the console, since the engine's log would send the message back to this class as a new record.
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
