using System.IO.Compression;
using System.Security.Cryptography;

namespace Client;

/// <summary>Unpacks an archive in the background, on all processor cores except one.</summary>
public sealed class ZipHelper
{
    /// <summary>The maximum size of an unpacked archive, in bytes. The game's own packages are far smaller.</summary>
    public const long MaxTotalUnpackedSize = 4 * FileUtils.MaxUnpackedSize;

    const int BufferSize = 1 << 20;
    const int FilesPerThread = 16;

    string m_targetPath = "", archive = "";
    FileJsonParser? list;
    long inputsize, consumedSize, completeSize;
    int nextEntry;
    Task? unpackTask;
    CancellationTokenSource stop = new();

    /// <summary>Returns the name that a checked file has until it is moved to its final place.</summary>
    public static string StagedName(string name, string digest) => $"{name}.{digest}";

    /// <summary>Sets the archive to unpack.</summary>
    /// <param name="expected">The files that the archive may contain. Each file is checked against its hash, and the hash is appended to the name of
    /// the unpacked file. Files that are not in the list are ignored.</param>
    [NotForScripts]
    public bool init(string targetPath, string zipFilePath, FileJsonParser? expected = null)
    {
        if (!FileUtils.Exists(zipFilePath))
        {
            LoggerHelper.Error("Zip not exist: " + zipFilePath);
            return false;
        }
        m_targetPath = targetPath;
        archive = zipFilePath;
        list = expected;
        inputsize = new FileInfo(zipFilePath).Length;
        consumedSize = completeSize = 0;
        nextEntry = 0;
        (stop, unpackTask) = (new CancellationTokenSource(), null);
        return true;
    }

    /// <summary>Returns true once everything is unpacked.</summary>
    /// <exception cref="InvalidDataException">The archive is damaged, or a file differs from the list.</exception>
    /// <exception cref="IOException">A file cannot be written.</exception>
    public bool DecompressLoop()
    {
        unpackTask ??= Start();
        if (!unpackTask.IsCompleted) return false;
        DecompressAll();
        return true;
    }

    public void DecompressAll() => (unpackTask ??= Start()).GetAwaiter().GetResult();

    public float getProcess() => inputsize == 0 ? 0 : (float)Interlocked.Read(ref consumedSize) / inputsize;

    public void uninit()
    {
        stop.Cancel();
        // Waits until each thread has finished the block that it is writing. Does not use Task.Wait, which would throw the threads' errors again.
        // DecompressLoop has already reported them.
        ((IAsyncResult?)unpackTask)?.AsyncWaitHandle.WaitOne();
        unpackTask = null;
    }

    public static string ReplaceFirst(string input, string oldValue, string newValue, int startAt) =>
        UtilsGame.ReplaceFirst(input, oldValue, newValue, startAt);

    Task Start() => Task.Run(async () =>
    {
        using var reader = new ZipArchive(Disk.Read(archive));
        // Leaves one core free for drawing.
        var threads = Math.Clamp(reader.Entries.Count / FilesPerThread, 1, Math.Max(1, Environment.ProcessorCount - 1));
        // If one thread fails, the others are cancelled. Because of the token, their tasks count as cancelled and not as failed, so that only the
        // original error is reported.
        await Task.WhenAll(Enumerable.Range(0, threads)
            .Select(_ => Task.Factory.StartNew(UnpackEntries, stop.Token, TaskCreationOptions.LongRunning, TaskScheduler.Default)));
    });

    void UnpackEntries()
    {
        Thread.CurrentThread.Priority = App.LoadingPriority;
        try
        {
            // Opens the archive in each thread, because a reader has only one position.
            using var reader = new ZipArchive(Disk.Read(archive));
            var buffer = new byte[BufferSize];
            int at;
            while ((at = Interlocked.Increment(ref nextEntry) - 1) < reader.Entries.Count)
            {
                Unpack(reader.Entries[at], buffer);
                Interlocked.Add(ref consumedSize, reader.Entries[at].CompressedLength);
            }
        }
        catch
        {
            // Stops the other threads, since the archive cannot be completely unpacked any more.
            stop.Cancel();
            throw;
        }
    }

    void Unpack(ZipArchiveEntry entry, byte[] buffer)
    {
        var name = entry.FullName;
        var isFolder = name.EndsWith('/');
        if (isFolder && name.StartsWith('\\')) name = ReplaceFirst(name, "\\", "", 0);
        var expected = list?.getValue(name);
        if (list is not null && expected is null) return;
        if (FileUtils.Under(m_targetPath, expected is null ? name : StagedName(name, expected.version)) is not { } target)
        {
            LoggerHelper.Error($"{archive} contains \"{name}\", which is outside the target folder");
            return;
        }
        if (isFolder)
        {
            Disk.CreateFolder(target);
            return;
        }
        Disk.Replace(target, file =>
        {
            var digest = Copy(entry, file, buffer, expected);
            if (expected is not null && digest != expected.version) throw new InvalidDataException($"{name} does not match its hash in the file list");
        });
    }

    string Copy(ZipArchiveEntry entry, Stream file, byte[] buffer, VersionFile? expected)
    {
        var left = expected is { spaceSize: > 0 } ? expected.spaceSize : FileUtils.MaxUnpackedSize;
        using var digest = IncrementalHash.CreateHash(FileUtils.AlgorithmOf(expected?.version ?? ""));
        using var content = entry.Open();
        int count;
        while ((count = content.ReadAtLeast(buffer, buffer.Length, throwOnEndOfStream: false)) > 0)
        {
            stop.Token.ThrowIfCancellationRequested();
            if ((left -= count) < 0) throw new InvalidDataException($"{entry.FullName} is larger than allowed");
            if (Interlocked.Add(ref completeSize, count) > MaxTotalUnpackedSize)
                throw new InvalidDataException($"{archive} unpacks to more than {MaxTotalUnpackedSize} bytes");
            digest.AppendData(buffer, 0, count);
            file.Write(buffer, 0, count);
        }
        return Convert.ToHexStringLower(digest.GetHashAndReset());
    }
}
