namespace Client;

/// <summary>Changes attributes. The row alternates between attributes and amounts. The battle keeps only the changes, not the effect.</summary>
[EffectKind(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR)]
public sealed partial class BattleEffectAttrs
{
    public List<Attr> getAttrsAdd() => [.. p_values.Chunk(2).Where(pair => pair.Length == 2).Select(pair => new Attr((uint)pair[0], pair[1]))];
}
