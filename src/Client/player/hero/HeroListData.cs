namespace Client;

public readonly record struct ChangedAttrs(int key, long changeValue);

/// <summary>The player's heroes by ID. Also stores how the latest update has changed each hero's attributes.</summary>
public sealed class HeroListData
{
    readonly OrderedDictionary<long, BaseData> m_assistants = [];
    readonly Dictionary<long, List<ChangedAttrs>> m_changeAttrs = [];

    public IReadOnlyCollection<BaseData> All => m_assistants.Values;

    public BaseData? getHeroDataById(long id) => m_assistants.GetValueOrDefault(id);

    public List<BaseData> getAllDeathHeroData() => [.. m_assistants.Values.Where(hero => hero.getValueInt32(ATTR_STATE) == 0)];

    public List<ChangedAttrs>? getLastChangedAttr(long id) => m_changeAttrs.GetValueOrDefault(id);

    public void clearCachedChangeAttrs(long id) => m_changeAttrs.Remove(id);

    /// <summary>Replaces the list with the given heroes. Heroes that are not among them are removed.</summary>
    public void initAssistantData(ho[] heros)
    {
        foreach (var hero in heros)
        {
            if (m_assistants.ContainsKey(hero.objectid)) updateAssistantData(hero.objectid, hero.attrs);
            else m_assistants.Add(hero.objectid, new BaseData(hero.attrs, hero.objectid));
        }
        var named = heros.Select(hero => hero.objectid).ToHashSet();
        foreach (var id in m_assistants.Keys.Where(id => !named.Contains(id)).ToArray()) RemoveHero(id);
    }

    public void addAssistantData(ho[] heros)
    {
        foreach (var hero in heros)
        {
            var record = new BaseData(hero.attrs, hero.objectid);
            record.init(ATTR_NAME, servant_hero_proto.Instance.FindById(record.getValueInt32(ATTR_PROTOID))?.namekey);
            m_assistants[hero.objectid] = record;
        }
        Event.HERO_NUMCHANGE.Publish();
    }

    public void deleteAssistantData(long[] heroids)
    {
        foreach (var id in heroids) RemoveHero(id);
        Event.HERO_NUMCHANGE.Publish();
    }

    /// <summary>
    /// Updates a hero's attributes, and records the changes so that windows can show them. The change in strength is put at the start of the list, so
    /// that windows show it first.
    /// </summary>
    public void updateAssistantData(long heroid, kvobject[] kvs)
    {
        if (getHeroDataById(heroid) is not { } hero)
        {
            LoggerHelper.Error("don not have this assistant " + heroid);
            return;
        }
        var changes = m_changeAttrs[heroid] = [];
        foreach (var attr in kvs)
        {
            var key = (int)attr.key;
            if (ATTRS_FLY_RECORD_KEYINT32.Contains(key) || ATTRS_FLY_RECORD_KEYINT64.Contains(key))
            {
                var change = new ChangedAttrs(key, Convert.ToInt64(attr.value, CultureInfo.InvariantCulture) - hero.getValueInt64(key));
                changes.Insert(key == ATTR_FIGHTFORCE ? 0 : changes.Count, change);
            }
            hero.update(key, attr.value);
        }
        Event.HERO_STATECHANEG.Publish(heroid);
    }

    void RemoveHero(long id)
    {
        m_assistants.Remove(id);
        m_changeAttrs.Remove(id);
    }
}
