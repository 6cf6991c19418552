namespace Client;

/// <summary>The heroes who stand about in the city.</summary>
public sealed class BuildingCityInterationManager
{
    /// <summary>The city stands: they take their places.</summary>
    public void InitCityInterationHeros() { }
}
