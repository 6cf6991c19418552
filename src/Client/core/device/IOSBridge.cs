namespace Client;

/// <summary>The node that an iPhone's own layer calls back.</summary>
public sealed class IOSBridge : WoxComponent
{
    public const string NodeName = "IOSBridge";

    static IOSBridge? m_instace;

    public static IOSBridge instance => m_instace!;

    protected override void onCreated()
    {
        base.onCreated();
        Node.Name = NodeName;
        m_instace = this;
    }

    /// <summary>For scripts to fill.</summary>
    [ForScripts] public void initRemoteNotification() { }
}
