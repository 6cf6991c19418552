namespace Client;

/// <summary>The counterpart of <see cref="AndroidBridge"/> for iOS. It has no callbacks.</summary>
public sealed class IOSBridge : WoxComponent
{
    public const string NodeName = "IOSBridge";

    static IOSBridge? m_instace;

    public static IOSBridge instance => m_instace!;

    protected override void onCreated()
    {
        Node.Name = NodeName;
        m_instace = this;
    }

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    [ForScripts] public void initRemoteNotification() { }
}
