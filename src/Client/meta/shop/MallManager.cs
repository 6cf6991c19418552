namespace Client;

/// <summary>The tabs of the shop's window.</summary>
public enum OPENMALLTYPE { MALL = 0, GIFT = 1, CHARGE = 2, MONTHCARD = 3, SPECIALCARD = 4 }

/// <summary>The shop.</summary>
public sealed partial class MallManager : BaseManager<MallManager>
{
    const string ClosedTest = "49";

    /// <summary>Nothing is sold yet.</summary>
    public bool IsCloseTest() => common_data_proto.Instance.Find(ClosedTest)?.value[0] == 1;

    /// <summary>Editions that follow the Marl edition's rules for accounts and terms.</summary>
    public bool isMarlPlatForm() =>
        PlatformManager.Instance.CurPlatform?.ChannelType is PlatformChannelType.Marl or PlatformChannelType.Test or PlatformChannelType.GooglePlayTest;

    /// <summary>Whether a kind of shop has opened. None has.</summary>
    public bool testIsopen(int type) => false;

    /// <summary>Names a kind of shop.</summary>
    public string getMallTabStr(int type) => Text($"MALLPANEL_TAB_{type}");
}
