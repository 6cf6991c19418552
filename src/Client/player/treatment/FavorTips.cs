namespace Client;

/// <summary>The hero of whom a tip about trust tells. Scripts fill such tips; the game itself opens none.</summary>
public sealed class FavorTips : NewQorBaseCell<BaseData>
{
}
