namespace Client;

/// <summary>The robots in a hero's two slots. For other players' heroes, only the robots' attributes are known, not the items themselves.</summary>
public sealed class HeroGear
{
    public const int First = 1, Second = 2;

    readonly ItemVo?[] robots;
    readonly kvobject[][] attributes;

    HeroGear(ItemVo?[] robots, params kvobject[][] attributes) => (this.robots, this.attributes) = (robots, attributes);

    public static HeroGear Of(BaseData hero) => new([EquippedRobot(hero, ATTR_SELF_EQUIP_SLOT_1), EquippedRobot(hero, ATTR_SELF_EQUIP_SLOT_2)], [], []);

    /// <param name="first">The attributes of the robot in the first slot. Empty if the slot is empty.</param>
    public static HeroGear Of(kvobject[] first, kvobject[] second) => new([Picture(first), Picture(second)], first, second);

    /// <param name="index">The number of the slot: 1 or 2.</param>
    public ItemVo? this[int index] => robots[index - 1];

    public kvobject[] AttributesOf(int index) => attributes[index - 1];

    /// <summary>Creates an item that represents another player's robot. Returns null if there are no attributes.</summary>
    public static ItemVo? Picture(kvobject[] attributes) =>
        attributes.Length == 0 ? null : ItemRow.Item(Number(attributes, ATTR_PROTOID), 1, Number(attributes, ATTR_LEVEL));

    static ItemVo? EquippedRobot(BaseData hero, int index) =>
        hero.getValueInt32(index) is > 0 and var slot ? ItemManager.Instance.getItemDataBySlot(slot) : null;

    static int Number(kvobject[] attributes, int key) => Convert.ToInt32(GameUtils.getKOValue(attributes, (uint)key));
}
