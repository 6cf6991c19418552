namespace Client;

/// <summary>Receives the callbacks of the native Android code, which finds this component's node and methods by name.</summary>
public sealed class AndroidBridge : WoxComponent
{
    public const string str_Success = "1";
    public const string str_Faild = "0";
    public const string NodeName = "AndroidBridge";

    static AndroidBridge? m_instance;

    Action<string>? m_shareCallBack;
    Action<string>? m_inviteCallBack;
    Action<string>? m_pagelikeCallBack;

    public static AndroidBridge instance => m_instance!;

    protected override void onCreated()
    {
        Node.Name = NodeName;
        m_instance = this;
        // Passes the data folder to the native code. Ignores a failure, since native code that does not have this method does not need the folder.
        JavaBridge.TryCall("SetDataFolder", out _, App.DataFolder);
    }

    public void setShareCallBack(Action<string> callBack) => m_shareCallBack = callBack;
    [ForScripts] public void setInviteCallBack(Action<string> callBack) => m_inviteCallBack = callBack;
    [ForScripts] public void setPageLikeCallBack(Action<string> callBack) => m_pagelikeCallBack = callBack;

    public void fb_share_callback(string param) => m_shareCallBack?.Invoke(param);
    public void fb_invit_callback(string param) => m_inviteCallBack?.Invoke(param);
    [ForScripts] public void fb_check_pagelike(string param) => m_pagelikeCallBack?.Invoke(param);
}
