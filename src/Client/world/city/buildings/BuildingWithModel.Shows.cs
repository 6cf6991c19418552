/*
 * Shows what happens to a building: damage, upgrades, repairs, removal and the hero beside it.
 * Events play effects through Play, which needs a loaded model, and those that alter the
 * building's look call OnModelDoChange to load another model. Damage and hero are each held in one
 * field, so repeated calls do not add a second one. ShowDamage can be called at any time, because
 * it decides from the current data whether to add or remove the damage.
 */
using static Shared.BuildingDefine;

namespace Client;

public partial class BuildingWithModel
{
    BuildingDamage? m_damage;

    /// <summary>
    /// Runs again after each change of model, because ReleaseModel has removed the damage together
    /// with the old model.
    /// </summary>
    protected override void _initShowState(bool isfirst)
    {
        base._initShowState(isfirst);
        ShowDamage();
    }

    /// <summary>Shows the building's damage from the first attack until the repair. Broken buildings have a different model instead.</summary>
    void ShowDamage()
    {
        // IsFinishedLoad comes first because it guarantees the model that BuildingDamage measures.
        // Until loading ends, the building counts as undamaged.
        var isDamaged = IsFinishedLoad && m_data.GetIsHaveFunc() && !m_data.GetIsFault() && m_data.GetIsNeedRepair();
        if (!isDamaged) HideDamage();
        else m_damage ??= new BuildingDamage(m_buildingGo!, m_buildingModelGo!, p_buildingModel!);
    }

    void HideDamage()
    {
        m_damage?.End();
        m_damage = null;
    }

    protected override void OnStartBuilding()
    {
        base.OnStartBuilding();
        RemoveInterHero();
    }

    protected override void OnBuildingLevelUp()
    {
        base.OnBuildingLevelUp();
        // The effect must start before OnModelDoChange. That call may release the current model,
        // and Play returns null until a new one is ready.
        Play(GameValueDefine.EFFECT_ID_BUILDING_UPGRADE_FIN);
        OnModelDoChange();
    }

    /// <summary>
    /// At most one effect is held. If Play returned null because no model was ready, the next call
    /// tries again.
    /// </summary>
    protected override void CreateUpGradingEffect() => m_upgradingEffect ??= Play(GameValueDefine.EFFECT_ID_BUILDING_LEVELUP);
    protected override void CreateRepairEffect() => m_repairEffect ??= Play(GameValueDefine.EFFECT_ID_BUILDING_REPAIR);

    /// <summary>Shows the model of the broken building, and removes the hero in front of it.</summary>
    protected override void AddDefalutEffect()
    {
        OnModelDoChange();
        RemoveInterHero();
    }

    protected override void RemoveDefalutEffect()
    {
        // A building that is being removed must not load another model.
        if (!m_isdestroy) OnModelDoChange();
    }

    public override void AddRemoveEffect(int removetype)
    {
        // A type without a case here plays neither effect nor sound.
        switch ((BuildingRemoveType)removetype)
        {
            case BuildingRemoveType.REMOVE:
                Play(GameValueDefine.EFFECT_ID_BUILDING_REMOVE_OBSTACLE);
                PlaySound(SoundDefine.SOUND_BUILDING_REMOVE);
                break;
            case BuildingRemoveType.ZOMBIE_DESTROY:
                PlaySound(SoundDefine.SOUND_BUILDING_BROKEN);
                Play(GameValueDefine.EFFECT_ID_BUILDING_ZOMBIE_DESTROY);
                break;
            case BuildingRemoveType.CLEANUP:
                // Obstacles have a clearing effect of their own in their table row. Other
                // buildings use the general one.
                if (GetIsObstacleBuilding()) PlayClearingEffect();
                else Play(GameValueDefine.EFFECT_ID_BUILDING_REMOVE_OBSTACLE);
                PlaySound(SoundDefine.SOUND_BUILDING_CLEANUP);
                break;
        }
    }

    void PlayClearingEffect()
    {
        // No row, or an effect id of 0 or less, means that the obstacle disappears without an
        // effect.
        if (obstacle_proto.Instance.FindById(m_data.p_id) is not { remove_effectId: > 0 } row) return;
        // The offset needs at least three values. [1, 0, 2] moves the effect by that much, while
        // an empty or shorter list leaves it at the building's position.
        var offset = row.off_pos is [var x, var y, var z, ..] ? new System.Numerics.Vector3(x, y, z) : default;
        EffectManager.Instance.createWorldEffect(row.remove_effectId, m_data.GetWorldPos() + offset, new(0, row.effect_rotation, 0), false)?.play(null, row.effect_scale, 1, true);
    }

    BaseEffect? Play(int effectId)
    {
        // Effects are attached to the model, so without a loaded model there is nothing to play
        // on, and callers get null.
        if (p_buildingModel is not { p_ModelNode: not null } model) return null;
        var effect = EffectManager.Instance.createEffectByModel(effectId, model, false);
        effect?.play(null, GetEffectScale(), 1, true);
        return effect;
    }

    BuildingInterationCreature? m_interheroCreature;

    /// <summary>Adds a hero in front of the building if the building works and is not under construction.</summary>
    public override void CreateInterHeroModel()
    {
        // The null check keeps a second call from adding another hero while the first is present
        // or still loading.
        if (!IsFinishedLoad || m_interheroCreature is not null || !m_data.GetIsCanInterHero()) return;
        m_interheroCreature = BuildingCityManager.Instance.p_interationMgr.CreateBuildingHero(m_data);
        m_interheroCreature?.CreateCreature(PlaceHero);
    }

    public override void RemoveInterHero()
    {
        if (m_interheroCreature is not null) BuildingCityManager.Instance.p_interationMgr.RemoveInterHero(m_interheroCreature);
        m_interheroCreature = null;
    }

    /// <summary>Called when a hero has taken one of the positions at the building.</summary>
    protected virtual void OnInterHeroAddToPosIndex(int index) { }

    void PlaceHero()
    {
        // PlaceHero is a callback, so the hero or the building may be gone by the time it runs.
        if (m_interheroCreature is not { } hero || m_buildingGo is null || building_interaction_proto.Instance.FindById(m_data.p_type) is not { } row) return;
        // The two lists run in parallel. With hero ids [11, 12] and positions [3, 5], hero 12 is
        // found at index 1 and gets position 5. The hero's id must be in the list.
        var index = row.hero_pos[row.hero_protoIds.IndexOf(hero.GetHeroData().getValueInt32(AttrKeyDefine.ATTR_PROTOID))];
        var name = string.Format(CultureInfo.InvariantCulture, CreatureDefine.BONE_BUILDING_ANIM_POS, index);
        // If the model has no node for this position, the hero stands at the building's own node.
        hero.StandAt(UtilsGame.GetChild(m_buildingGo, name) ?? m_buildingGo, row.action_name);
        OnInterHeroAddToPosIndex(index);
    }
}
