namespace Client;

/// <summary>What the game tells the screen of a guild's territory, through <see cref="UICenterManager"/>.</summary>
public interface IGuildTerritoryUI
{
    Node Node { get; }

    void toDestory() => Node.Destroy();
    /// <summary>Shows everything but the touch area, or hides it.</summary>
    void SetInfoActive(bool visible) { }
    void OnCameraChange() { }
    bool StepBack() => false;
    void SetOnChooseTerritory(GuildTerritoryCellGo chooseterritory) { }
    void SetOnNoChooseTerritory() { }
}
