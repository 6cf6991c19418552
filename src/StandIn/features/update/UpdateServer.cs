namespace StandIn;

/// <summary>
/// The content server, from which clients download updates. Sends them the server's address, and the version and the files of the content.
/// </summary>
public sealed class UpdateServer(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Web("/content/address", _ => game.Ports.WebAddress);
        on.Web("/content/version", _ => game.Content.VersionText);
        on.Web("/cdn/{**path}", ask => FileUtils.Under(game.Content.Folder, ask["path"]) is { } path && File.Exists(path) ? new FileInfo(path) : null);
    }
}
