namespace Client;

/// <summary>Attributes and by how much each changes, in turns. It hands them over when it arrives and is not kept.</summary>
[EffectKind(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR)]
public sealed partial class BattleEffectAttrs
{
    public List<Attr> getAttrsAdd() => [.. p_values.Chunk(2).Where(pair => pair.Length == 2).Select(pair => new Attr((uint)pair[0], pair[1]))];
}
