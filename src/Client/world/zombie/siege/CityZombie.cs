using System.Security.Cryptography;

namespace Client;

/// <summary>A decorative zombie that walks along a path, rests for a while and continues.</summary>
public sealed class CityZombie
{
    public enum State { INIT = 0, MOVE = 1, IDLEATTACK = 2, HURT = 3, DEAD = 4 }

    const string Path = "Prefabs/Item/MapLine/CampZoombiePrefab.prefab", PositionNodeName = "Pos";
    const string Idle = "idle", Attack = "attack", Walk = "walk";

    // The names that battle models use for the actions idle, attack and walk.
    const string FighterIdle = "idle_normal", FighterAttack = "attack1_m", FighterWalk = "forward";

    const int PathCount = 5, WalkAnimationCount = 2;
    const int IdlePercent = 80, Hundred = 100;
    const int MinPauseMilliseconds = 4000, MaxPauseMilliseconds = 12000;

    readonly int m_path, m_modelId;
    readonly string m_walkaction = $"{Walk}{RandomNumberGenerator.GetInt32(WalkAnimationCount) + 1}";
    BaseModel? m_model;
    ActionController? m_action;
    Template? m_template;
    Node? m_pathNode;
    QorPlayAnimtion? m_pathplay;
    int m_moveindex = RandomNumberGenerator.GetInt32(PathCount), m_pauseDuration, m_pauseElapsed;
    bool m_isdestroy;

    /// <param name="path">The number of the path, counted from 1.</param>
    public CityZombie(int path, int modelId) => (m_path, m_modelId) = (path, modelId);

    public State p_state { get; private set; } = State.INIT;
    /// <summary>The node that moves along the path, or null before the path has loaded.</summary>
    public Node? p_go => m_pathNode?.Find(PositionNodeName);

    public void Create(Node? parent)
    {
        m_model = ModelCacheManager.Instance.loadFromCacheOrCreate(m_modelId, float.NaN, BaseModel.ModelType.BATTLE, 0, 0);
        m_model.asyncCreateModel(Begin);
        GameInterface.sceneAssetMgr!.getResourceInterface(Path, asset =>
        {
            if (m_isdestroy || asset is not Template template)
            {
                GameInterface.sceneAssetMgr!.release(asset);
                return;
            }
            m_template = template;
            m_pathNode = template.Create(parent);
            m_pathplay = m_pathNode.GetOrAdd<QorPlayAnimtion>();
            Begin();
        });
    }

    public void OnUpdate(int elapsed)
    {
        if (p_state != State.IDLEATTACK) return;
        m_pauseElapsed += elapsed;
        if (m_pauseElapsed <= m_pauseDuration) return;
        m_moveindex = m_moveindex % PathCount + 1;
        Move();
    }

    public void ToDestroy()
    {
        m_isdestroy = true;
        ModelCacheManager.Instance.release(m_model);
        if (m_pathNode.Exists()) m_pathNode.Destroy();
        if (m_template is not null) GameInterface.sceneAssetMgr!.release(m_template);
        m_model = null;
        m_action = null;
        m_pathNode = null;
        m_template = null;
    }

    /// <summary>Starts the zombie's walk once both its model and its path have loaded.</summary>
    void Begin()
    {
        if (m_isdestroy || p_state != State.INIT || m_pathNode is null || m_model is not { IsLoadingModel: false, p_ModelNode: { } node }) return;
        node.SetParent(p_go, keepWorldPose: false);
        m_action = m_model.FatchActionController();
        Move();
    }

    void Move()
    {
        p_state = State.MOVE;
        PlayAction(m_walkaction, FighterWalk);
        m_pathplay!.PlayAndReset($"city_move_{m_path}_{m_moveindex}", Pause);
    }

    void Pause()
    {
        if (m_isdestroy) return;
        p_state = State.IDLEATTACK;
        m_pauseElapsed = 0;
        m_pauseDuration = RandomNumberGenerator.GetInt32(MinPauseMilliseconds, MaxPauseMilliseconds);
        if (RandomNumberGenerator.GetInt32(Hundred) > IdlePercent) PlayAction(Attack, FighterAttack);
        else PlayAction(Idle, FighterIdle);
    }

    void PlayAction(string action, string otherwise) => m_action?.setAction(m_action.hasAction(action) ? action : otherwise, null, crossFade: true);
}
