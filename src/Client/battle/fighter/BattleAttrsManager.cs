namespace Client;

/// <summary>
/// Calculates a fighter's attributes from the server's values and from modifiers, which passive skills, buffs and effects add. The keys of modifiers
/// are in <see cref="AttrEffectDefine"/>, and those of attributes in <see cref="AttrKeyDefine"/>.
/// </summary>
public sealed class BattleAttrsManager
{
    const int SERVER_O_BASE_NUM = 3000, SERVER_O_BASE_NUM_INT64 = 4000, PerMille = 1000;

    readonly BattleBaseController m_creature;
    readonly List<Attr> m_baseEffectAttrs;
    readonly ModifierLists m_deActiveSkillAttrs = new(), m_buffEffectAttrs = new(), m_deActiveEffectAttrs = new();
    List<Attr>? m_lastAttrs;

    public BattleAttrsManager(BattleBaseController owner, kvobject[] kvs) => (m_creature, m_baseEffectAttrs) = (owner, change_attrs_by_kvobjects(kvs));

    public static List<Attr> change_attrs_by_kvobjects(kvobject[] kvs) =>
        [.. kvs.Select(kv => new Attr((uint)(kv.key - (kv.key <= SERVER_O_BASE_NUM_INT64 ? SERVER_O_BASE_NUM : SERVER_O_BASE_NUM_INT64)), Convert.ToInt64(kv.value)))];

    /// <summary>Returns the key of the attribute that a modifier changes, or 0 if there is none.</summary>
    public static int getAttrKeyByAttrEffectKey(int effectkey) =>
        BattleAttributeRules.Attributes.GetValueOrDefault(effectkey > AttrEffectDefine.ATTR_EFFECT_FINNAL_INDEX ? effectkey - AttrEffectDefine.ATTR_EFFECT_FINNAL_INDEX : effectkey);

    [ForScripts] public static int getEffectKeyByAttrKey(int attrkey) => attrkey switch
    {
        ATTR_SPEED => 0,
        ATTR_POWER_PERCENT => AttrEffectDefine.ATTR_EFFECT_POWER_PERSENT,
        ATTR_DEFENSE_PERCENT => AttrEffectDefine.ATTR_EFFECT_DEFENCE_PERSENT,
        ATTR_HPMAX_PERCENT => AttrEffectDefine.ATTR_EFFECT_HPMAX_PERSENT,
        _ => BattleAttributeRules.Attributes.FirstOrDefault(pair => pair.Value == attrkey).Key,
    };

    public long getBaseEffectValue(int key) => m_baseEffectAttrs.Where(attr => attr.key == key).Sum(attr => attr.value);

    public void ChangeBaseEffectValue(int key, long value)
    {
        for (var i = 0; i < m_baseEffectAttrs.Count; i++)
        {
            if (m_baseEffectAttrs[i].key == key) m_baseEffectAttrs[i] = m_baseEffectAttrs[i] with { value = m_baseEffectAttrs[i].value + value };
        }
    }

    public void add_buff_effects(string key, List<Attr> attrs) => m_buffEffectAttrs.Set(key, attrs);
    public void remove_buff_effects(string key) => m_buffEffectAttrs.Remove(key);
    public void add_deactive_skill_effects(string key, List<Attr> attrs) => m_deActiveSkillAttrs.Set(key, attrs);
    public void remove_deactive_skill_effects(string key) => m_deActiveSkillAttrs.Remove(key);
    public void add_effect_attr(string key, List<Attr> attrs) => m_deActiveEffectAttrs.Set(key, attrs);
    public void remove_effect_attr(string key) => m_deActiveEffectAttrs.Remove(key);
    [ForScripts] public List<Attr>? get_effect_attr(string key) => m_deActiveEffectAttrs.Get(key);

    public void remove_effect_attr_and_apply(string key)
    {
        remove_effect_attr(key);
        apply_changed(false);
    }

    /// <summary>
    /// Calculates the fighter's attributes from all modifiers. First adds up the modifiers with the same key. The key defines whether the sum is a
    /// base amount, a factor in thousandths, or an amount that is added after the factors. The sums are applied in the order in which their keys
    /// first appear. If an attribute has no base amount yet, its factors and added amounts are ignored.
    /// </summary>
    public List<Attr> compute_get_all_attrs()
    {
        OrderedDictionary<int, long> merged = [], all = [];
        foreach (var attr in m_baseEffectAttrs.Concat(m_deActiveSkillAttrs.All).Concat(m_buffEffectAttrs.All).Concat(m_deActiveEffectAttrs.All))
            merged[(int)attr.key] = merged.GetValueOrDefault((int)attr.key) + attr.value;
        foreach (var (key, value) in merged)
        {
            var attribute = getAttrKeyByAttrEffectKey(key);
            if (attribute == 0) continue;
            if (key <= AttrEffectDefine.ATTR_EFFECT_PERSENT_INDEX) all[attribute] = value;
            else if (all.TryGetValue(attribute, out var amount))
                all[attribute] = key < AttrEffectDefine.ATTR_EFFECT_FINNAL_INDEX ? Math.Max(0, amount * (value + PerMille) / PerMille) : amount + value;
        }
        return [.. all.Select(pair => new Attr((uint)pair.Key, pair.Value))];
    }

    /// <summary>
    /// Updates the fighter's attributes that have changed. If the maximum health rises, the current health rises by the same amount.
    /// </summary>
    /// <param name="isInit">Whether this is the first calculation. If so, listeners are not notified, and the current health stays the same.</param>
    public void apply_changed(bool isInit)
    {
        var attrs = compute_get_all_attrs();
        var last = m_lastAttrs;
        m_lastAttrs = attrs;
        var risen = 0L;
        foreach (var attr in attrs)
        {
            var index = last?.FindIndex(each => each.key == attr.key) ?? 0;
            // After the first calculation, only updates attributes that already had a value and have a different one now.
            if (index < 0 || last?[index] == attr) continue;
            if (last is not null && attr.key == ATTR_HPMAX) risen = attr.value - last[index].value;
            Write((int)attr.key, attr.key == ATTR_HPMAX ? attr.value : (object)(int)attr.value, isInit);
        }
        if (risen == 0 || isInit || m_creature.isDeadHp) return;
        var (health, max) = (m_creature.p_data.getCurHp(), m_creature.p_data.getValueInt64(ATTR_HPMAX));
        m_creature.ChangeHp(Math.Max(health, Math.Min(max, health + risen)) - health, true);
    }

    void Write(int key, object value, bool isInit)
    {
        if (isInit || m_creature.p_data.get(key) is null) m_creature.p_data.init(key, value);
        else m_creature.p_data.update(key, value);
    }

    /// <summary>
    /// Lists of modifiers, one for each source, such as a buff. Their order can affect the calculated attributes. A new list takes the position of the
    /// list that was removed last.
    /// </summary>
    sealed class ModifierLists
    {
        readonly List<(string? Key, List<Attr> Attrs)> lists = [];
        readonly Stack<int> free = [];

        public IEnumerable<Attr> All => lists.SelectMany(list => list.Attrs);

        public List<Attr>? Get(string key) => Find(key) is >= 0 and var index ? lists[index].Attrs : null;

        public void Set(string key, List<Attr> attrs)
        {
            var index = Find(key);
            if (index < 0 && !free.TryPop(out index))
            {
                index = lists.Count;
                lists.Add(default);
            }
            lists[index] = (key, attrs);
        }

        public void Remove(string key)
        {
            var index = Find(key);
            if (index < 0) return;
            lists[index] = (null, []);
            free.Push(index);
        }

        int Find(string key) => lists.FindIndex(list => list.Key == key);
    }
}
