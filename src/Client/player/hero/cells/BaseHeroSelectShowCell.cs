namespace Client;

/// <summary>
/// A position in a line-up. The position is free, locked, or taken by a hero. When the player adds a hero, the hero says something.
/// </summary>
[Template("BaseHero/BaseHeroSelectShowCell")]
public sealed partial class BaseHeroSelectShowCell : NewQorBaseCell<BaseHeroSelectShowCellData>
{
    // These fields must be set before SetHeroHalfCellGo is called.
    public Action<BaseHeroSelectShowCellData>? p_choosecallFunc;
    public Action<BaseHeroSelectShowCellData>? p_longpresscallFunc;
    public Func<int, bool>? p_getIsLocked;
    /// <summary>Returns the text that says when a locked position will be unlocked.</summary>
    public Func<int, string>? GetUnlockText;
    public bool p_isneedshowstatu = true;

    [Node("chooseBtn")] Node m_chooseBtn;
    [Node("chooseBtn")] HitBox m_chooseCollider;
    [Node("chooseBtn/heronode")] Node m_heronode;
    [Node("chooseBtn/heronode/heropos")] Node m_heropos;
    [Node("chooseBtn/heronode/statenode")] Node m_moodnode;
    [Node("chooseBtn/heronode/statenode/statesp")] UISprite m_moodSp;
    [Node("chooseBtn/heronode/herostatunode")] Node m_herostatunode;
    [Node("chooseBtn/heronode/herostatunode/statuSp")] UISprite m_statuSp;
    [Node("chooseBtn/emptynode")] Node m_emptynode;
    [Node("chooseBtn/emptynode/unlocknode")] Node m_unlocknode;
    [Node("chooseBtn/emptynode/locknode")] Node m_locknode;
    [Node("chooseBtn/emptynode/locknode/whenLb")] UILabel whenLb;
    [Node("chooseBtn/effectsp")] UIEffect m_effect;

    BaseHeroSelectCell m_herohphalfcell = null!;
    AudioSourceEvent m_audiosource = null!;

    public override object? GetDataId() => m_data?.p_index;

    /// <summary>Sets the templates of the inner cells. Must be called before the cell's data is set.</summary>
    public void SetHeroHalfCellGo(Template selectcell, Template card)
    {
        m_herohphalfcell = selectcell.Create(m_heropos).Add<BaseHeroSelectCell>();
        m_herohphalfcell.setheroCellGo(card);
        m_herohphalfcell.ShowTreatState(true);
        if (p_longpresscallFunc is null) return;
        m_chooseBtn.GetOrAdd<QorLongPressEvent>().p_pressAction = _ =>
        {
            if (m_data is not null) p_longpresscallFunc(m_data);
        };
    }

    protected override void initCell() => Draw();

    /// <summary>Shows a newly added hero.</summary>
    /// <param name="isauto">Whether the hero was added automatically and therefore does not speak.</param>
    public void AddHeroData(bool isauto, Action? callback)
    {
        Draw();
        if (!isauto && m_data?.GetHeroData() is { } hero) SoundManager.Instance.PlayReadyVoice(m_audiosource, hero.getValueInt32(ATTR_CLOTH_DISPLAYID));
        callback?.Invoke();
    }

    public void RemoveHeroData()
    {
        m_audiosource.Stop();
        Draw();
    }

    public void SetCureStart() => UpdateCureState();

    public void UpdateCureState()
    {
        if (m_data?.GetHeroData() is not null) m_herohphalfcell.UpdataUI();
        UpdateSallyStatu();
    }

    public void SetCureFin()
    {
        UpdateCureState();
        SoundManager.Instance.playUIEffectSound("heal.mp3");
        m_effect.play();
    }

    public void UpdateSallyStatu()
    {
        if (m_data?.GetHeroData() is not { } hero) return;
        var state = HeroListManager.Instance.GetHeroStatu(hero.getValueInt64(ATTR_ID), null);
        HeroUtil.ShowState(m_herostatunode, m_statuSp, state, state is HeroDefine.HeroStatu.SeriousInjury or HeroDefine.HeroStatu.Cure);
    }

    protected override void onCreated()
    {
        m_audiosource = Node.GetOrAdd<AudioSourceEvent>();
        m_audiosource.init(false);
        m_chooseBtn.OnClick(() =>
        {
            if (m_data is not null) p_choosecallFunc?.Invoke(m_data);
        });
    }

    void Draw()
    {
        if (m_data is null) return;
        var hero = m_data.GetHeroData();
        (m_heronode.Active, m_emptynode.Active) = (hero is not null, hero is null);
        if (hero is null)
        {
            var isLocked = p_getIsLocked?.Invoke(m_data.p_index) == true;
            m_unlocknode.Active = !isLocked;
            m_locknode.Active = isLocked;
            m_chooseCollider.Enabled = !isLocked;
            whenLb.Text = isLocked ? GetUnlockText?.Invoke(m_data.p_index) ?? "" : "";
            return;
        }
        m_chooseCollider.Enabled = true;
        m_herohphalfcell.SetData(hero);
        m_moodnode.Active = p_isneedshowstatu;
        if (p_isneedshowstatu) HeroUtil.SetHeroMood(m_moodSp, m_data.p_herodata!.p_mood);
        UpdateSallyStatu();
    }
}
