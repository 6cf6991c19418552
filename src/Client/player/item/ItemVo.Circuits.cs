using static Client.ItemAttrKey;

namespace Client;

public sealed partial class ItemVo
{
    public List<IcPort> buildicports(ic_port[] ic_ports) => [.. ic_ports.Select(port => new IcPort(port.port_effect_key, port.port_type))];

    public void initeffect(ik[] extra_effects, bool first) =>
        init(ITEM_ATTR_EFFECT, extra_effects.Select(effect => new KeyValStruct(effect.key, effect.value)).ToList(), first);

    public void initic(ic[] ic_list) => init(ITEM_ATTR_ICLIST, ic_list.Select(ToCircuit).OrderBy(circuit => circuit.index).ToList(), false);

    /// <summary>Replaces the chip in a slot.</summary>
    public void updateics(ic ic)
    {
        if (get(ITEM_ATTR_ICLIST) is not List<RobotIcs> circuits) return;
        var old = circuits.FindIndex(circuit => circuit.index == ic.index);
        if (old >= 0) circuits.RemoveAt(old);
        circuits.Add(ToCircuit(ic));
        circuits.Sort((a, b) => a.index.CompareTo(b.index));
    }

    public void updateicport(ic_port[] ic_ports) => update(ITEM_ATTR_PORT, buildicports(ic_ports));

    public void updateeffect(ik[] extra_effects) => initeffect(extra_effects, true);

    /// <summary>Returns an item that displays a chip.</summary>
    public ItemVo GetItemFromIc(ic ic) => ItemManager.Instance.GetItemfromIcport(ToCircuit(ic));

    RobotIcs ToCircuit(ic ic) => new(ic.index, ic.color, ic.protoid, ic.level, ic.exp, buildicports(ic.ports));
}
