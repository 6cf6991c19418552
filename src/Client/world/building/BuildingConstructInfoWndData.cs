namespace Client;

/// <summary>The arguments of the window that introduces new types of buildings.</summary>
/// <param name="p_buildingtypes">The types that the player can browse.</param>
/// <param name="p_firstchooseIndex">The index of the type that is shown first.</param>
public sealed record BuildingConstructInfoWndData(List<int> p_buildingtypes, int p_firstchooseIndex);
