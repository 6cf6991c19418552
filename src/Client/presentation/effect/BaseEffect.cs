namespace Client;

/// <summary>
/// An effect, defined by its row in the effect table. The caller must start the effect. If the effect loops, the caller must also end it.
/// </summary>
public sealed partial class BaseEffect : BaseObjectNeedPool
{
    public const int END_2_DISPOSE_TIMEMS = 2000;
    const int PlacedInUi = 3, PlacedInWorld = 2;
    const int AssetLoadedPercent = 90;

    effect_display_protoItem? m_configItem;
    Template? m_effectTemplate;
    Action? m_showCall;
    int m_duration;
    int m_starttime;
    int m_endTime;
    string m_soundFile = "0";
    AudioSourceEvent? audio;

    public BaseEffect(int effectID, Node? parent, Vector3 position, Vector3 euler = default, bool isneedCache = false, float billboradwidth = 0.5f)
    {
        p_isCached = isneedCache;
        state = EffectDefine.LOADING;
        Prepare(effectID, parent, position, euler, billboradwidth);
        Load();
    }

    public int p_effectId { get; private set; }

    /// <summary>Whether the effect is returned to the pool when it ends.</summary>
    public bool p_isCached { get; }

    /// <summary>The loading progress in percent. Also 100 if the effect has failed to load.</summary>
    public int p_loadPercent { get; private set; }

    public bool p_autoClearOnSceneLoad { get; set; } = true;

    /// <summary>Whether the effect plays until it is ended by the caller.</summary>
    public bool p_isLoop { get; private set; }

    public Node? p_effect { get; private set; }

    /// <summary>A state from <see cref="EffectDefine"/>.</summary>
    public int state { get; private set; }

    public bool getIsRunning() => state == EffectDefine.RUNNING && p_effect.Exists();

    /// <summary>
    /// Returns how the effect is displayed: 2 for a ray that grows towards a target, 3 for an effect with one part for each level of its buff. All
    /// other values are for plain effects.
    /// </summary>
    public int GetEffectDisplayType() => m_configItem?.displaytype ?? 0;

    /// <summary>Whether battles scale the effect to the size of the model.</summary>
    public bool GetConsiderModelSize() => m_configItem is { consider_modelsize: 2 };

    /// <summary>Prepares a pooled effect for its next use.</summary>
    public void ReInit(int effectID, Node? parent, Vector3 position, Vector3 euler, float billboradwidth)
    {
        Prepare(effectID, parent, position, euler, billboradwidth);
        state = EffectDefine.CACHED_WAITPLAY;
    }

    /// <summary>Plays the effect now, or as soon as it is loaded.</summary>
    /// <param name="showCall">Called once, when the effect starts or has failed to load. Models and battles wait for this call.</param>
    /// <param name="ignoreinnerscale">Whether to scale only the effect's node and not its particles.</param>
    public void play(Action? showCall = null, float scale = 1, float speed = 1, bool ignoreinnerscale = false)
    {
        m_speed = speed;
        m_showCall = showCall;
        m_scale = m_randomscale * scale;
        m_ignoreinnerscale = ignoreinnerscale;
        switch (state)
        {
            case EffectDefine.CACHED_WAITPLAY when !p_effect.Exists(): dispose(); break;
            case EffectDefine.CACHED_WAITPLAY: procPlayEffect(); break;
            case EffectDefine.LOADED:
                initTemplate();
                procPlayEffect();
                break;
            case EffectDefine.LOADING: state = EffectDefine.LOADED_TOPLAY; break;
            case EffectDefine.RUBBISH: NotifyShown(); break;
        }
    }

    /// <summary>Called by the manager in every frame.</summary>
    /// <param name="curTime">The game's clock, in milliseconds.</param>
    public void update(int duration, int curTime)
    {
        if (state == EffectDefine.RUNNING)
        {
            if (!p_effect.Exists() || (!p_isLoop && curTime - m_starttime > m_duration)) dispose();
            else
            {
                GrowLaser();
                FollowWearer();
            }
        }
        else if (state == EffectDefine.END && curTime - m_endTime > END_2_DISPOSE_TIMEMS) dispose();
    }

    /// <summary>Ends an effect, if there is one, and clears the variable.</summary>
    public static void End(ref BaseEffect? effect)
    {
        effect?.endAndDispose();
        effect = null;
    }

    /// <summary>Ends the effect. If it has an ending animation, this is played first, unless "immediately" is true.</summary>
    public void endAndDispose(bool immediately = false)
    {
        if (state is EffectDefine.END or EffectDefine.RUBBISH) return;
        if (!immediately)
        {
            if (p_play.Exists()) p_play.Active = false;
            foreach (var particles in p_playParticle?.GetAll<ParticleSystem>() ?? []) particles.Stop();
            if (p_end.Exists() || p_playParticle.Exists())
            {
                state = EffectDefine.END;
                m_endTime = TimeUtils.GetTimeStampMS(false);
                p_end?.Active = true;
                return;
            }
        }
        dispose();
    }

    /// <summary>Ends the effect immediately and releases its assets.</summary>
    public override void Remove()
    {
        dispose();
        RemoveFromParent();
    }

    public void RemoveFromParent()
    {
        if (p_effect.Exists()) p_effect.Destroy();
        p_effect = null;
        Release(m_effectTemplate);
        m_effectTemplate = null;
        m_showCall = null;
    }

    public void stopSound()
    {
        if (audio.Exists()) audio.Stop();
    }

    /// <summary>Puts the effect into the pool as soon as it is loaded, without playing it.</summary>
    public void directcache()
    {
        if (state == EffectDefine.LOADED) firstcache();
        else if (state == EffectDefine.LOADING) state = EffectDefine.LOADED_TOCACHE;
    }

    public override void setCachedOrReuse(bool isReuse)
    {
        setDisplay(isReuse);
        if (isReuse || !p_effect.Exists()) return;
        state = EffectDefine.CACHED;
        p_effect.SetParent(null);
    }

    /// <summary>
    /// Moves the effect's nodes to a new object, which goes into the pool. Code that still has a reference to the old object can then no longer
    /// change the nodes.
    /// </summary>
    internal BaseEffect HandOver()
    {
        var next = (BaseEffect)MemberwiseClone();
        next.m_showCall = m_showCall = null;
        state = EffectDefine.RUBBISH;
        p_effect = null;
        m_effectTemplate = null;
        audio = null;
        p_play = p_playParticle = p_end = null;
        m_animators = [];
        m_particles = [];
        m_trailRenders = [];
        m_raser = m_raser_point = m_level_point = m_billboard = null;
        return next;
    }

    void Prepare(int effectID, Node? parent, Vector3 position, Vector3 euler, float billboradwidth)
    {
        p_effectId = effectID;
        m_configItem = effect_display_proto.Instance.Find(effectID.ToString(CultureInfo.InvariantCulture));
        if (m_configItem is not { } row)
        {
            LoggerHelper.Error("配置表中没有特效id：" + effectID);
            return;
        }
        m_soundFile = row.music;
        m_duration = row.duration;
        p_isLoop = row.duration == 0;
        Place(row, parent);
        if (row.pos_type == PlacedInUi) m_effectLayer = Layer.UI;
        m_position = position;
        m_euler = euler;
        m_billboradwidth = billboradwidth;
        (m_ishadtarget, m_wearer) = (false, null);
    }

    /// <summary>
    /// Loads the effect's assets. If the effect has no row in the table, it counts as loaded and shown, so that no other code waits for it forever.
    /// </summary>
    void Load()
    {
        if (m_configItem is not { } row)
        {
            dispose();
            return;
        }
        var path = PathManager.Instance.getEffectPath(row.model_res);
        var assets = GameInterface.sceneAssetMgr!;
        if (assets.hasResource(path)) assets.getResourceInterface(path, loaded => OnLoaded(loaded, path));
        else Miss(path);
    }

    void OnLoaded(object? asset, string path)
    {
        m_effectTemplate = asset as Template;
        if (state == EffectDefine.RUBBISH || m_effectTemplate is null)
        {
            Release(asset);
            m_effectTemplate = null;
            if (state != EffectDefine.RUBBISH) Miss(path);
            return;
        }
        p_loadPercent = AssetLoadedPercent;
        if (state == EffectDefine.LOADED_TOCACHE) firstcache();
        else if (state == EffectDefine.LOADED_TOPLAY)
        {
            initTemplate();
            procPlayEffect();
        }
        else state = EffectDefine.LOADED;
    }

    void Miss(string path)
    {
        Log.ErrorOnce($"There is no effect {path}; effect {p_effectId} shows nothing");
        dispose();
    }

    void firstcache()
    {
        initTemplate();
        EffectManager.Instance.p_effectPool.cache(p_effectId, HandOver());
    }

    void dispose()
    {
        stopSound();
        state = EffectDefine.RUBBISH;
        p_loadPercent = 100;
        NotifyShown();
    }

    void NotifyShown() => CallOnce(ref m_showCall);

    static void Release(object? asset)
    {
        if (asset is not null) GameInterface.sceneAssetMgr?.release(asset);
    }
}
