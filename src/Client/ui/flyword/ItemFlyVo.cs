using System.Numerics;

namespace Client;

/// <summary>An item's icon that flies between two places of the world.</summary>
/// <param name="p_callBack">Gets the item's id when it lands.</param>
public readonly record struct ItemFlyVo(int p_itemid, Vector3 p_startPos, Vector3 p_endPos, Action<int>? p_callBack);
