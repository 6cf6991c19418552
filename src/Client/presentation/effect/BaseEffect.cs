using System.Globalization;
using System.Numerics;

namespace Client;

/// <summary>
/// An effect by its row in the table of effects. Whoever made it plays it, and ends it if it does not end by itself. What
/// it shows is used again by later effects, but never by this one: once ended, it can be held without harm.
/// </summary>
public sealed partial class BaseEffect : BaseObjectNeedPool
{
    public const int END_2_DISPOSE_TIMEMS = 2000;
    const int UnderInterface = 3, InWorld = 2;
    const int WhileLoading = 90;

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

    /// <summary>It waits for the next of its kind after its end.</summary>
    public bool p_isCached { get; }

    /// <summary>100 once it can show, or when it is clear that it never will.</summary>
    public int p_loadPercent { get; private set; }

    /// <summary>Ends with the place in which it was made.</summary>
    public bool p_autoClearOnSceneLoad { get; set; } = true;

    /// <summary>Goes on until it is ended.</summary>
    public bool p_isLoop { get; private set; }

    public Node? p_effect { get; private set; }

    /// <summary>One of <see cref="EffectDefine"/>.</summary>
    public int state { get; private set; }

    public bool getIsRunning() => state == EffectDefine.RUNNING && p_effect.Exists();

    /// <summary>2 for rays, 3 for effects with levels.</summary>
    public int GetEffectDisplayType() => m_configItem?.displaytype ?? 0;

    /// <summary>Battles make it as large as the model.</summary>
    public bool GetConsiderModelSize() => m_configItem is { consider_modelsize: 2 };

    /// <summary>Takes up a new task with what an earlier effect has left.</summary>
    public void ReInit(int effectID, Node? parent, Vector3 position, Vector3 euler, float billboradwidth)
    {
        Prepare(effectID, parent, position, euler, billboradwidth);
        state = EffectDefine.CACHED_WAITPLAY;
    }

    /// <summary>Starts now, or as soon as the effect is there.</summary>
    /// <param name="showCall">Called once: at the start, or when it is clear that nothing will ever show. Models and battles wait for it.</param>
    /// <param name="ignoreinnerscale">Scales the whole but not its particles.</param>
    public void play(Action? showCall = null, float scale = 1, float speed = 1, bool ignoreinnerscale = false)
    {
        (m_speed, m_showCall, m_scale, m_ignoreinnerscale) = (speed, showCall, m_randomscale * scale, ignoreinnerscale);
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

    /// <summary>The manager's tick.</summary>
    /// <param name="curTime">The game's clock in milliseconds.</param>
    public void update(int duration, int curTime)
    {
        if (state == EffectDefine.RUNNING)
        {
            if (!p_effect.Exists() || (!p_isLoop && curTime - m_starttime > m_duration)) dispose();
            else
            {
                GrowLaser();
                GoAlong();
            }
        }
        else if (state == EffectDefine.END && curTime - m_endTime > END_2_DISPOSE_TIMEMS) dispose();
    }

    /// <summary>Ends with what the effect has for its end, or at once.</summary>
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

    /// <summary>Ends and lets go of everything at once.</summary>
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

    /// <summary>Waits in the pool as soon as it is there.</summary>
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

    /// <summary>What this effect has goes on as another object; whoever holds this one now holds nothing.</summary>
    internal BaseEffect HandOver()
    {
        var next = (BaseEffect)MemberwiseClone();
        next.m_showCall = m_showCall = null;
        state = EffectDefine.RUBBISH;
        (p_effect, m_effectTemplate, audio) = (null, null, null);
        (p_play, p_playParticle, p_end) = (null, null, null);
        (m_animators, m_particles, m_trailRenders) = ([], [], []);
        (m_raser, m_raser_point, m_level_point, m_billboard) = (null, null, null, null);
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
        (m_soundFile, m_duration, p_isLoop) = (row.music, row.duration, row.duration == 0);
        Place(row, parent);
        if (row.pos_type == UnderInterface) m_effectLayer = Layer.UI;
        (m_position, m_euler, m_billboradwidth) = (position, euler, billboradwidth);
        (m_ishadtarget, m_wearer) = (false, null);
    }

    /// <summary>An effect that is missing, or has no row, counts as loaded and shown.</summary>
    void Load()
    {
        if (m_configItem is not { } row)
        {
            dispose();
            return;
        }
        var path = PathManager.Instance.getEffectPath(row.model_res);
        var assets = GameInterface.sceneAssetMgr!;
        if (assets.hasResource(path)) assets.getResourceInterface(path, loaded => Loaded(loaded, path));
        else Miss(path);
    }

    void Loaded(object? asset, string path)
    {
        m_effectTemplate = asset as Template;
        if (state == EffectDefine.RUBBISH || m_effectTemplate is null)
        {
            Release(asset);
            m_effectTemplate = null;
            if (state != EffectDefine.RUBBISH) Miss(path);
            return;
        }
        p_loadPercent = WhileLoading;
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

    void NotifyShown()
    {
        var waiting = m_showCall;
        m_showCall = null;
        waiting?.Invoke();
    }

    static void Release(object? asset)
    {
        if (asset is not null) GameInterface.sceneAssetMgr?.release(asset);
    }
}
