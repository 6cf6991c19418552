namespace Client;

/// <summary>The methods of the guild territory's interface that <see cref="UICenterManager"/> calls.</summary>
public interface IGuildTerritoryUI
{
    Node Node { get; }

    void toDestory() => Node.Destroy();
    /// <summary>Shows or hides everything except the touch area.</summary>
    void SetInfoActive(bool visible) { }
    void OnCameraChange() { }
    bool StepBack() => false;
    void SetOnChooseTerritory(GuildTerritoryCellGo chooseterritory) { }
    void SetOnNoChooseTerritory() { }
}
