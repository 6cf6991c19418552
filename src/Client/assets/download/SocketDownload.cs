namespace Client;

/// <summary>Downloads a large file without the device's download manager. Continues where an earlier download of the file stopped.</summary>
sealed class SocketDownload(string url, string RealSavePath)
{
    const string TemporaryExtension = ".dltemp";
    const double TimeoutSeconds = 120;
    const int RangeNotSatisfiable = 416;

    WebCall? myRequest;
    long downloadLength, received;
    double waitingTime;

    static double Now => World.Current.Clock.RealTime;

    string TemporaryPath => RealSavePath + TemporaryExtension;

    public bool start()
    {
        try
        {
            Disk.CreateFolder(Path.GetDirectoryName(RealSavePath)!);
            downloadLength = FileUtils.Exists(TemporaryPath) ? new FileInfo(TemporaryPath).Length : 0;
            myRequest = WebCall.Get(url).Into(TemporaryPath, append: downloadLength > 0);
            if (downloadLength > 0) myRequest.From(downloadLength);
            myRequest.Send();
            waitingTime = Now;
            return true;
        }
        catch (IOException e)
        {
            LoggerHelper.Except(e);
            return false;
        }
    }

    /// <summary>Returns the progress from 0 to 1, or -1 if the download has failed.</summary>
    public float loop()
    {
        if (myRequest!.Received > received) waitingTime = Now;
        received = myRequest.Received;
        var hasFailed = myRequest is { IsDone: true, Error: not null } && !IsComplete;
        if (!hasFailed && Now - waitingTime <= TimeoutSeconds) return Progress;
        myRequest.Dispose();
        // Deletes the partial file if it is longer than the file on the server, since it then belongs to a different file.
        if (myRequest.Status == RangeNotSatisfiable) FileUtils.delFile(TemporaryPath);
        return -1;
    }

    /// <summary>Gives the file its final name once the download is complete. Returns false before that.</summary>
    public bool isFinish()
    {
        if (!myRequest!.IsDone || (myRequest.Error is not null && !IsComplete)) return false;
        Disk.Move(TemporaryPath, RealSavePath);
        return true;
    }

    /// <summary>Whether the temporary file was already complete before this request, so that it only needs its final name.</summary>
    bool IsComplete =>
        myRequest!.Status == RangeNotSatisfiable && myRequest.Headers.GetValueOrDefault("Content-Range")?.EndsWith($"/{downloadLength}", StringComparison.Ordinal) == true;

    float Progress
    {
        get
        {
            // Counts the bytes of earlier downloads only if the server continues the file, and not if it sends the whole file again.
            var before = myRequest!.Status == (int)System.Net.HttpStatusCode.PartialContent ? downloadLength : 0;
            var coming = myRequest.Progress > 0 ? received / myRequest.Progress : 0;
            return coming == 0 ? 0 : (before + received) / (before + coming);
        }
    }
}
