namespace Client;

/// <summary>Fetches the list of the game servers.</summary>
public sealed class ServerListManager : BaseManager<ServerListManager>
{
    const float TimeLimit = 10;

    Action? onSuccess;
    Action? onError;
    string lastUrl = "";

    /// <summary>The list as the service gave it; empty before.</summary>
    public string Text { get; private set; } = "";

    public void startLoadServer(Action? onSuccess, Action? onError)
    {
        (this.onSuccess, this.onError) = (onSuccess, onError);
        startLoadLoop();
    }

    /// <summary>Asks for the list. After a failure the next host of the group is asked.</summary>
    public void startLoadLoop()
    {
        var service = Setting(AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR);
        var url = lastUrl.Length > 0 ? HostUtilInternal.switchUrl(lastUrl) : $"{service}&type=&build={App.Version}";
        lastUrl = url;
        WebLoader.Instance.load(url, answer =>
        {
            lastUrl = "";
            Text = answer.Text;
            onSuccess?.Invoke();
        }, error =>
        {
            LoggerHelper.Error($"{url}  {error}", true);
            onError?.Invoke();
        }, TimeLimit);
    }
}
