namespace Client;

/// <summary>A large download straight from the server. It goes on from what an earlier one has left.</summary>
sealed class SocketDownload(string url, string RealSavePath)
{
    const string TemporaryEnding = ".dltemp";
    const double MaxSilence = 120;
    const int NothingLeft = 416;

    WebCall? myRequest;
    long downloadLength, received;
    double waitingTime;

    static double Now => World.Current.Clock.RealTime;

    string Temporary => RealSavePath + TemporaryEnding;

    public bool start()
    {
        try
        {
            Disk.CreateFolder(Path.GetDirectoryName(RealSavePath)!);
            downloadLength = FileUtils.Exists(Temporary) ? new FileInfo(Temporary).Length : 0;
            myRequest = WebCall.Get(url).Into(Temporary, append: downloadLength > 0);
            if (downloadLength > 0) myRequest.From(downloadLength);
            myRequest.Send();
            waitingTime = Now;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LoggerHelper.Except(e);
            return false;
        }
    }

    /// <summary>How much has come, from 0 to 1, or -1 when the download has failed.</summary>
    public float loop()
    {
        if (myRequest!.Received > received) waitingTime = Now;
        received = myRequest.Received;
        var hasFailed = myRequest is { IsDone: true, Error: not null } && !IsWhole;
        if (!hasFailed && Now - waitingTime <= MaxSilence) return Share;
        myRequest.Dispose();
        // Nothing of this length is on the server, so it is no part of that file.
        if (myRequest.Status == NothingLeft) FileUtils.delFile(Temporary);
        return -1;
    }

    /// <summary>Gives the file its name once all is there.</summary>
    public bool isFinish()
    {
        if (!myRequest!.IsDone || (myRequest.Error is not null && !IsWhole)) return false;
        Disk.Move(Temporary, RealSavePath);
        return true;
    }

    /// <summary>The earlier download was complete and only lacked its name.</summary>
    bool IsWhole => myRequest!.Status == NothingLeft && myRequest.Headers.GetValueOrDefault("Content-Range")?.EndsWith($"/{downloadLength}", StringComparison.Ordinal) == true;

    float Share
    {
        get
        {
            // A server that sends the whole file anew begins at its start.
            var before = myRequest!.Status == (int)System.Net.HttpStatusCode.PartialContent ? downloadLength : 0;
            var coming = myRequest.Progress > 0 ? received / myRequest.Progress : 0;
            return coming == 0 ? 0 : (before + received) / (before + coming);
        }
    }
}
