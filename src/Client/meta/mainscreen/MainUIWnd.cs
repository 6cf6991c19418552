namespace Client;

/// <summary>The main screen of the city.</summary>
public sealed class MainUIWnd : WoxComponent, IMainUI;
