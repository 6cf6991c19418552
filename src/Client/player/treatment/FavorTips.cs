namespace Client;

/// <summary>A tip about a hero's trust. Only used by scripts.</summary>
public sealed class FavorTips : NewQorBaseCell<BaseData>
{
}
