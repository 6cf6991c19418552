namespace Client;

public enum BattleAssistantControllerStatu { UnActive = 1, Active = 2 }

/// <summary>A figure that accompanies a fighter and joins in certain skills. It has no health and no turns.</summary>
public sealed class BattleAssistantController(BattleBaseController hoster, int index, GOBaseCreature? creature)
{
    static readonly Vector3Ext[] positions = [new(1000, 0, 0), new(-1000, 0, 0), new(0, 0, 1000)];

    /// <summary>The assistant's figure. Null if the battle runs without a screen.</summary>
    public GOBaseCreature? p_creature { get; } = creature;
    public BattleBaseController p_hoster { get; } = hoster;
    /// <summary>The number of the assistant's position next to the fighter, counted from 1.</summary>
    public int Index { get; } = index;
    public BattleAssistantControllerStatu p_activestate { get; private set; } = BattleAssistantControllerStatu.UnActive;
    public int m_normalresId { get; private set; }
    public int m_activeresId { get; private set; }

    public bool GetIsInActive() => p_activestate == BattleAssistantControllerStatu.Active;

    public void InitActive(BattleAssistantControllerStatu active, int normalresId, int activeresId)
    {
        p_activestate = active;
        m_normalresId = normalresId;
        m_activeresId = activeresId;
    }

    public static Vector3Ext OffsetOf(int index) => index <= positions.Length ? positions[index - 1] : new Vector3Ext(0, 0, 3000 - 1000 * index);

    public void ToDestroy()
    {
        if (p_creature is { isDesTroyed: false }) p_creature.onDestroy();
    }

    public void SetAttackAction(Vector3Ext target)
    {
        if (p_creature is not { isDesTroyed: false, isCreating: false } figure) return;
        var (from, to) = (figure.getLocation(), target.toVector3());
        if (from != to) figure.setRotationY(UtilsGame.caclLookAtAngleY(from, to));
        figure.setAction(GetIsInActive() ? ActionNameDefine.ACTION_ASSISTANT_ATTACK_2 : ActionNameDefine.ACTION_ASSISTANT_ATTACK_1, _ => figure.setAction(ActionNameDefine.ACTION_IDLE));
    }
}

public sealed partial class BattleBaseController
{
    readonly List<BattleAssistantController> p_assistants = [];

    public List<BattleAssistantController> GetAllAssistant() => p_assistants;
    public BattleAssistantController? GetAssistant(int assistantIndex) => p_assistants.Find(assistant => assistant.Index == assistantIndex);
    public void AddAssistant(BattleAssistantController assistant) => p_assistants.Add(assistant);
    public int GetNewAddAssistantIndex() => Enumerable.Range(1, p_assistants.Count + 1).First(index => GetAssistant(index) is null);
    public Vector3Ext GetAssistantBornPos(int assistantindex) => GetBackPos() + BattleAssistantController.OffsetOf(assistantindex);

    /// <param name="ismmetily">Whether the assistant disappears without a visual effect, because another assistant takes its place.</param>
    public void RemoveAssistant(BattleAssistantController assistant, bool ismmetily)
    {
        if (!p_assistants.Remove(assistant)) return;
        // Creates the effect in the world and not on the figure, which disappears immediately.
        if (!ismmetily && assistant.p_creature is { isDesTroyed: false } figure)
            EffectManager.Instance.createWorldEffect(BattleCore.AssistantEffectId, figure.getLocation(), System.Numerics.Vector3.Zero, needCache: false)?.play();
        assistant.ToDestroy();
    }

    public void RemoveAllAssistant()
    {
        foreach (var assistant in p_assistants) assistant.ToDestroy();
        p_assistants.Clear();
    }

    public List<(int Assistant, BattleBaseController Target)> GetAdditionTargets()
    {
        List<(int, BattleBaseController)> found = [];
        foreach (var assistant in p_assistants)
        {
            var enemies = p_core.getTeamAllController(p_enemyTeamIndex);
            if (assistant.GetIsInActive() && enemies.Count > 0) found.Add((assistant.Index, enemies[BattleRandom.uniform(enemies.Count) - 1]));
        }
        return found;
    }

    /// <summary>Calculates the attacks of the assistants. Each assistant attacks in a separate frame of the skill.</summary>
    protected override void CalculateAssistants(ActiveSkillData skill)
    {
        if (!skill.GetIsHasAssistantAttack()) return;
        var extra = GetAdditionTargets();
        List<BaseSkillTarget> slots = [.. extra.Select(each => new BaseSkillTarget(each.Target))];
        foreach (var (frame, (assistant, target)) in skill.m_frames.Where(frame => frame.IsAssistantShowDamageFrame).Zip(extra))
        {
            var result = caclSpellResult(SlotOf(target), false, slots);
            result.setSpecialFrameEffect(frame.frameTime, true, assistant);
            m_skillIntervalResult.Add(result);
        }
    }

    protected override void ShowAssistants(List<SpellFrameResult> shares)
    {
        foreach (var share in shares)
        {
            if (share.p_ownSpellResult is { p_isAssistantDisPatch: true } own)
                GetAssistant(own.p_isAssistantIndex)?.SetAttackAction(share.p_target.getLogicLocation());
        }
    }
}

public sealed partial class BattleCore
{
    internal const int AssistantEffectId = GameValueDefine.EFFECT_ID_SKILL_CALL_ASSISTANT;

    public BattleAssistantController createDynamicAssistant(int resId, BattleBaseController hoster)
    {
        var index = hoster.GetNewAddAssistantIndex();
        var assistant = new BattleAssistantController(hoster, index, MakeFigure is null ? null : CreateAssistantFigure(resId, hoster, index));
        hoster.AddAssistant(assistant);
        return assistant;
    }

    GOBaseCreature CreateAssistantFigure(int resId, BattleBaseController hoster, int index)
    {
        var data = new BaseData([], GetDynamicCreatureId());
        data.init(ATTR_HOSTER_ID, hoster.p_id);
        data.init(ATTR_CLOTH_DISPLAYID, resId);
        data.init(ATTR_ASSISTANT_INDEX, index);
        var figure = MakeFigure!(data);
        figure.setPosition(hoster.GetAssistantBornPos(index), true);
        figure.setRotationY(hoster.p_yaw);
        figure.RunWhenModelLoaded(() => EffectManager.Instance.createEffectByModel(AssistantEffectId, figure.p_Model!)?.play());
        return figure;
    }

    long m_dynamiccreatureId = 1;

    /// <summary>Returns an ID for an assistant's figure. The server's IDs for fighters are much higher, so the two never collide.</summary>
    long GetDynamicCreatureId() => ++m_dynamiccreatureId;
}
