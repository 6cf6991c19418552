namespace Client;

/// <summary>Takes a large download block by block into a file, which it continues when there is one.</summary>
[NotForScripts]
public sealed class BigFileDownloadHandler(byte[] buffer, string path) : IDisposable
{
    const float SpeedSeconds = 1;

    FileStream? file = Open(path);
    float seconds;
    int bytes;

    /// <summary>What a caller may fill and hand to <see cref="ReceiveData"/>.</summary>
    public byte[] Buffer => buffer;

    /// <summary>All bytes since the start of this download.</summary>
    public long Received { get; private set; }

    /// <summary>Kilobytes in a second, measured anew every second.</summary>
    public float Speed { get; private set; }

    /// <summary>False refuses the data and so ends the download.</summary>
    public bool ReceiveData(byte[]? data, int dataLength)
    {
        if (file is null || data is null || dataLength < 1)
        {
            Log.Plain("CustomWebRequest :: ReceiveData - received a null/empty buffer");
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
        Log.Plain("CompleteContentCompleteContentCompleteContentCompleteContent");
        Dispose();
    }

    public void Dispose()
    {
        file?.Dispose();
        file = null;
    }

    static FileStream Open(string path)
    {
        if (File.Exists(path)) Log.Plain("append");
        return Disk.Write(path, FileMode.Append);
    }
}
