namespace Client;

/// <summary>Buying resources.</summary>
public sealed partial class BuyResonManager : BaseManager<BuyResonManager>
{
    /// <summary>The resource that the player last wanted more of.</summary>
    public int Asked { get; private set; }

    public void OpenResonByType(int restype) => Asked = restype;
}
