namespace Client;

/// <summary>Reads an asset in a later frame than the one of the request.</summary>
sealed class AssetRequest(Func<object?> read)
{
    readonly long frame = World.Current.Clock.Frame;
    object? asset;
    bool isRead;

    public bool IsDone => isRead || World.Current.Clock.Frame > frame;
    public float Progress => isRead ? 1 : 0;

    public object? Asset
    {
        get
        {
            if (!isRead) asset = read();
            isRead = true;
            return asset;
        }
    }
}
