namespace Client;

/// <summary>An item icon that flies between two world positions.</summary>
/// <param name="p_callBack">Receives the item's ID when the icon arrives.</param>
public readonly record struct ItemFlyVo(int p_itemid, Vector3 p_startPos, Vector3 p_endPos, Action<int>? p_callBack);
