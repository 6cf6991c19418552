namespace StandIn;

/// <summary>Serves updates to clients: the address from which clients download the content, the content's version, and the files.</summary>
public sealed class UpdateServer(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Web("/content/address", _ => game.Ports.WebAddress);
        on.Web("/content/version", _ => game.Content.VersionText);
        on.Web("/cdn/{**path}", ask => FileUtils.Under(game.Content.Folder, ask["path"]) is { } path && File.Exists(path) ? new FileInfo(path) : null);
    }
}
