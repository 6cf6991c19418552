namespace Client;

/// <summary>What the window about something new is opened with.</summary>
/// <param name="p_buildingtypes">All that the player can leaf through.</param>
/// <param name="p_firstchooseIndex">The one that is shown first.</param>
public sealed record BuildingConstructInfoWndData(List<int> p_buildingtypes, int p_firstchooseIndex);
