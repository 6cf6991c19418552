namespace Client;

public sealed partial class HeroListManager : BaseManager<HeroListManager>
{
    readonly HeroListData m_data = new();

    public HeroListManager()
    {
        regist<HeroListWnd>(WndNameDefine.HEROLIST_WND);
        regist<HeroBatchDecWnd>(WndNameDefine.HEROBATCH_WND);
    }

    static HeroListWnd? Window => PopWindowManager.Instance.getWndByname(WndNameDefine.HEROLIST_WND) as HeroListWnd;

    public List<BaseData> getAllHeroData() => [.. m_data.All];

    public BaseData? getHeroDataById(long id) => m_data.getHeroDataById(id);

    public List<BaseData> getHeroDataByProto(int protoid) => HeroesWhere(hero => hero.getValueInt32(ATTR_PROTOID) == protoid);

    /// <summary>Returns the heroes that the player has trained or locked.</summary>
    public List<BaseData> getHeroDataLock() =>
        HeroesWhere(hero => !HeroValue.IsUntouched(hero) || hero.getValueInt32(ATTR_IS_LOCKED) != 0);

    /// <summary>Returns the heroes with at least one breakthrough or awakening.</summary>
    public List<BaseData> getAllHeroUpdateSpecial() =>
        HeroesWhere(hero => hero.getValueInt32(ATTR_BREAK_TIMES) != 0 || hero.getValueInt32(ATTR_WEAK_TIMES) != 0);

    /// <summary>Returns the heroes that are not exploring.</summary>
    public List<BaseData> getAllHeroDataInBag()
    {
        var away = ExploreManager.Instance.GetAllInExploreHeroDatas().Select(hero => hero.getValueInt64(ATTR_ID)).ToHashSet();
        return HeroesWhere(hero => !away.Contains(hero.getValueInt64(ATTR_ID)));
    }

    public List<BaseData> getAllDeathHeroData() => m_data.getAllDeathHeroData();

    /// <summary>Always false, unless a script replaces this method.</summary>
    public bool GetIsHadHeroProto(int protoId) => false;

    public List<ChangedAttrs>? getLastChangedAttr(long id) => m_data.getLastChangedAttr(id);

    /// <summary>Shows the changes from a hero's latest update as floating texts.</summary>
    /// <param name="onlyAttrKey">The key of the only attribute to show, or 0 to show all of them.</param>
    public void flyLastChangedAttrs(long id, int offsetx, int offsety, int onlyAttrKey)
    {
        foreach (var change in getLastChangedAttr(id) ?? [])
        {
            if (onlyAttrKey == 0 || onlyAttrKey == change.key)
                FlyWordManager.Instance.showAttrTips(change.key, change.changeValue, offsetx, offsety, FlyAttr.ATTR_TYPE.ATTR_KEY);
        }
    }

    public void clearCachedChangeAttrs(long id) => m_data.clearCachedChangeAttrs(id);

    /// <summary>Returns the first state that applies to the hero and is not ignored.</summary>
    /// <param name="ignoreList">Values of <see cref="HeroDefine.HeroStatu"/>.</param>
    public HeroDefine.HeroStatu GetHeroStatu(long heroId, List<int>? ignoreList)
    {
        if (Counts(HeroDefine.HeroStatu.Cure) && TreatManager.Instance.heroInCureRoom(heroId)) return HeroDefine.HeroStatu.Cure;
        if (Counts(HeroDefine.HeroStatu.Explore) && ExploreManager.Instance.GetHeroIsInExplore(heroId)) return HeroDefine.HeroStatu.Explore;
        if (Counts(HeroDefine.HeroStatu.Sally) && SallyManager.Instance.GetHeroIsInSally(heroId)) return HeroDefine.HeroStatu.Sally;
        if (Counts(HeroDefine.HeroStatu.SeriousInjury) && getHeroDataById(heroId)?.getCurHp() == 0) return HeroDefine.HeroStatu.SeriousInjury;
        if (Counts(HeroDefine.HeroStatu.Room) && BuildingManager.Instance.GetHeroIsGarrison(heroId)) return HeroDefine.HeroStatu.Room;
        return HeroDefine.HeroStatu.Normal;

        bool Counts(HeroDefine.HeroStatu state) => IgnoreList(state, ignoreList);
    }

    /// <summary>Whether a state is not in the list of ignored states.</summary>
    public bool IgnoreList(HeroDefine.HeroStatu state, List<int>? list) => list?.Contains((int)state) != true;

    List<BaseData> HeroesWhere(Func<BaseData, bool> isWanted) => [.. m_data.All.Where(isWanted)];

    public void recv_hero_init_s2c(hero_init_s2c msg) => m_data.initAssistantData(msg.heros);

    public void recv_hero_add_s2c(hero_add_s2c msg)
    {
        m_data.addAssistantData(msg.heros);
        Event.HERO_ADD.Publish(msg.heros);
    }

    public void recv_hero_update_statu_s2c(hero_update_statu_s2c msg) => m_data.updateAssistantData(msg.heroid, msg.kvs);

    public void recv_hero_update_list_s2c(hero_update_list_s2c msg)
    {
        foreach (var hero in msg.heros) m_data.updateAssistantData(hero.heroid, hero.kvs);
    }

    public void recv_hero_delete_s2c(hero_delete_s2c msg)
    {
        m_data.deleteAssistantData(msg.heroids);
        Event.HERO_DELETE.Publish(msg.heroids);
    }

    public void recv_hero_decompose_success_s2c(hero_decompose_success_s2c msg)
    {
        SoundManager.Instance.playUIEffectSound("sound_footstep.mp3");
        Window?.DecSuccess(msg.return_rewards);
    }

    public void recv_hero_expand_bag_success_s2c(hero_expand_bag_success_s2c msg) =>
        Notify("HERO_LIST_ADDSUC_STR");

    public void recv_hero_chip_compose_success_s2c(hero_chip_compose_success_s2c msg) =>
        Event.HEROCHIPSUC.Publish(msg.hero_protoid);

    /// <summary>Buys more hero slots.</summary>
    public void SendAddNum() => send_hero_expand_bag_c2s();

    public void send_hero_decompose_c2s(List<long> heroids) => HeroListPacket.send_hero_decompose_c2s([.. heroids]);
}
