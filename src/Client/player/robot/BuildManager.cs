namespace Client;

/// <summary>The robot works.</summary>
public sealed partial class BuildManager : BaseManager<BuildManager>
{
    const int LeastMaterials = 100;

    /// <summary>The player has taken one of the robots on offer.</summary>
    public void ChooseCompleteSuc(int index) { }

    /// <summary>A robot is being made.</summary>
    public bool GetIshaveWordingMaker() => false;

    /// <summary>A robot is finished and waits.</summary>
    public bool BuildComplete() => false;

    /// <summary>There are materials for the plainest one.</summary>
    public bool CanBuildItem() => Array.TrueForAll([AttrKeyDefine.ATTR_SELF_ALPHA, AttrKeyDefine.ATTR_SELF_BETA, AttrKeyDefine.ATTR_SELF_GAMMA],
        static material => MainCharManager.Instance.getAttrValueInt32(material) >= LeastMaterials);

    /// <summary>There are hands and materials for the best one.</summary>
    public bool CanBuildBestItem() => false;

    /// <summary>Shows what can be made.</summary>
    public void OpenBuildContral() => PopWindowManager.Instance.OpenOrTell(WndNameDefine.BUILDLIST_WND);

    /// <summary>Closes the offer.</summary>
    public void DestroySpecial() { }
}
