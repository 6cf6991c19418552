namespace Client;

/// <summary>
/// Appends a large download to a file, block by block. If an interrupted download has left a partial file, the new data is added to it.
/// </summary>
[NotForScripts]
public sealed class BigFileDownloadHandler(byte[] buffer, string path) : IDisposable
{
    const float SpeedSeconds = 1;

    FileStream? file = Open(path);
    float seconds;
    int bytes;

    /// <summary>A buffer that the caller can fill and pass to <see cref="ReceiveData"/>.</summary>
    public byte[] Buffer => buffer;

    /// <summary>The number of bytes received in this download, without those that were already in the file.</summary>
    public long Received { get; private set; }

    /// <summary>The download speed in kilobytes per second, updated every second.</summary>
    public float Speed { get; private set; }

    /// <summary>Writes data to the file. Returns false if there is no data, which ends the download.</summary>
    public bool ReceiveData(byte[]? data, int dataLength)
    {
        if (file is null || data is null || dataLength < 1)
        {
            LoggerHelper.Debug("CustomWebRequest :: ReceiveData - received a null/empty buffer");
            return false;
        }
        file.Write(data, 0, dataLength);
        file.Flush();
        Received += dataLength;
        bytes += dataLength;
        seconds += World.Current.Clock.Delta;
        if (seconds <= SpeedSeconds) return true;
        Speed = bytes / 1024f / seconds;
        (bytes, seconds) = (0, 0);
        return true;
    }

    [ForScripts] public void CompleteContent()
    {
        LoggerHelper.Debug("CompleteContentCompleteContentCompleteContentCompleteContent");
        Dispose();
    }

    public void Dispose()
    {
        file?.Dispose();
        file = null;
    }

    static FileStream Open(string path)
    {
        if (Disk.Exists(path)) LoggerHelper.Debug("append");
        return Disk.Write(path, FileMode.Append);
    }
}
