namespace Client;

/// <summary>The robot works.</summary>
public sealed partial class BuildManager : BaseManager<BuildManager>
{
    /// <summary>The player has taken one of the robots on offer.</summary>
    public void ChooseCompleteSuc(int index) { }

    /// <summary>Closes the offer.</summary>
    public void DestroySpecial() { }
}
