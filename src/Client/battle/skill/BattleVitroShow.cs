using static Shared.VitroDefine;

namespace Client;

/// <summary>Animates a projectile. The battle's rules decide when the projectile arrives.</summary>
/// <param name="result">The result that the projectile delivers.</param>
/// <param name="flight">The duration of the flight, in milliseconds.</param>
/// <param name="stay">The time for which the projectile stays at the target, in milliseconds.</param>
/// <param name="back">The duration of the way back, in milliseconds. 0 if the projectile does not return.</param>
sealed class BattleVitroShow(vitro_display_protoItem row, SpellFrameResult result, int flight, int stay, int back)
{
    // Values of columns in vitro_display_proto
    const int EffectShowType = 1, ModelShowType = 2;
    const int OwnModel = -1;
    const int AcceleratedType = 1;

    BaseEffect? effect;
    ModelEffect? figure;
    Vector3 start, destination;
    /// <summary>The tangents of the angles by which the path rises and turns to the side.</summary>
    float rise, swing;
    bool hasStarted;

    BattleBaseController? Caster => result.p_caster as BattleBaseController;
    BattleBaseController Target => result.p_target;

    /// <param name="time">The time since the start of the flight, in milliseconds.</param>
    public void onUpdate(int time)
    {
        if (!hasStarted) Begin();
        if (effect?.p_effect is not { IsDestroyed: false } node || row.vitro_type == VITRO_TYPE_FIX) return;
        if (row.vitro_type != VITRO_TYPE_PAO && Target.p_creature is { isDesTroyed: false }) destination = FindDestination();
        var before = node.Position;
        var position = row.vitro_type is VITRO_TYPE_FIX_DIR or VITRO_TYPE_LASER ? before : PositionAt(time);
        var way = position == before ? destination - position : position - before;
        if (way.LengthSquared() > 0) node.Rotation = Angles.Look(way, Vector3.UnitY);
        node.Position = position;
    }

    public void dispose(bool immediately)
    {
        figure?.endAndDispose();
        if (effect is not null && (immediately || effect.p_isLoop)) effect.endAndDispose();
    }

    void Begin()
    {
        hasStarted = true;
        var isFromCaster = row.relative_type == VITRO_POSTYPE_RELATIVE_CASTER;
        var anchor = isFromCaster && Caster is { } caster ? caster : Target;
        if (anchor.p_creature is not { isDesTroyed: false } body) return;
        var own = result.p_ownSpellResult;
        if (own.p_isAssistantDisPatch && anchor.GetAssistant(own.p_isAssistantIndex)?.p_creature is { isCreating: false, isDesTroyed: false } helper)
            body = helper;
        // Commanders have no figure, so their projectiles start at the centre of the team.
        var isAtTeam = row.relative_pos == VITRO_POS_TEAMCENTER || isFromCaster && Caster is null;
        start = isAtTeam ? BattleFormation.CenterOf(isFromCaster ? result.p_caster.p_teamIndex : anchor.p_teamIndex).toVector3() : body.getLocation();
        start += RotateOffset(row.appear_offset, anchor.p_yaw);
        if (!isAtTeam && row.relative_type == VITRO_POSTYPE_RELATIVE_TARGET && row.target_type >= TARGET_TYPE_RADIUS_NORMAL) start += FrontOffset(anchor);
        destination = FindDestination();
        (rise, swing) = (Tangent(0), Tangent(1));
        if (row.show_type == ModelShowType && Caster is { } owner)
            figure = EffectManager.Instance.createModelEffect(row.modelId == OwnModel ? owner.p_data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID)
                : row.modelId, row.action, start, new Vector3(0, anchor.p_yaw, 0), owner.p_creature?.getFxScale() ?? 1);
        if (row.show_type != EffectShowType) return;
        effect = EffectManager.Instance.createWorldEffect(row.effect_id, start, new Vector3(0, anchor.p_yaw, 0), false);
        if (row.vitro_type == VITRO_TYPE_LASER) effect?.setTargetPos(Target.p_creature?.p_Model?.p_DmgPos);
        effect?.play(scale: row.effect_scale != 0 ? Caster?.p_creature?.getFxScale() ?? 1 : 1);
    }

    Vector3 FindDestination()
    {
        var at = row.target_dir == TARGET_DIR_REVERSE && Caster is { } caster ? caster : Target;
        var position = at.p_creature?.getLocation() ?? at.getLogicLocation().toVector3();
        switch (row.target_type)
        {
            case TARGET_TYPE_SPINE or TARGET_TYPE_RADIUS_SPINE:
                position = at.p_creature is { isDesTroyed: false, p_Model.p_DmgPos: { } middle } ? middle.Position : position;
                break;
            case TARGET_TYPE_TEAMCENTER or TARGET_TYPE_HIGHT_TEAMCENTER:
                var center = BattleFormation.CenterOf(at.p_teamIndex).toVector3();
                position = row.target_type == TARGET_TYPE_HIGHT_TEAMCENTER ? center with { Y = start.Y } : center;
                break;
        }
        if (row.target_type >= TARGET_TYPE_RADIUS_NORMAL) position += FrontOffset(at);
        return position + RotateOffset(row.target_offset, at.p_yaw);
    }

    static Vector3 FrontOffset(BattleBaseController fighter) => (fighter.GetPosByRadius() - fighter.GetBackPos()).toVector3();

    static Vector3 RotateOffset(List<float> offset, float yaw) =>
        offset is [var x, var y, var z, ..] ? Vector3.Transform(new Vector3(x, y, z), Angles.ToRotation(new Vector3(0, yaw, 0))) : Vector3.Zero;

    Vector3 PositionAt(int time)
    {
        var share = flight == 0 ? 1 : Math.Clamp((float)time / flight, 0, 1);
        return row.vitro_type switch
        {
            VITRO_TYPE_ARC => ArcPositionAt(share),
            VITRO_TYPE_PAO => CurvePoint(start, destination, share, share, 1),
            VITRO_TYPE_GO_AND_BACK when back > 0 && time > flight + stay => ReturnPositionAt(Math.Clamp((float)(time - flight - stay) / back, 0, 1)),
            // Slows the projectile down as it approaches the target.
            VITRO_TYPE_GO_AND_BACK => CurvePoint(start, destination, share, 2 * share - share * share, 1),
            _ => Vector3.Lerp(start, destination, row.acc_type == AcceleratedType ? share * share : share),
        };
    }

    /// <summary>Returns a position on the projectile's way back, which mirrors the way to the target.</summary>
    Vector3 ReturnPositionAt(float share) => CurvePoint(destination, start, share, share * share, -1);

    /// <summary>
    /// Returns a position on a curved path. The path rises and swerves by the angles in the projectile's row, and ends at the destination.
    /// </summary>
    Vector3 CurvePoint(Vector3 from, Vector3 to, float share, float forward, int side)
    {
        var way = to - from;
        if (way == Vector3.Zero) return from;
        var bulge = way.Length() * (share - share * share);
        var offset = new Vector3(swing * bulge, rise * side * bulge, 0);
        return from + way * forward + Vector3.Transform(offset, Angles.Look(way, Vector3.UnitY));
    }

    /// <summary>
    /// Returns the tangent of one of the two angles in the projectile's row. Projectiles of the type VITRO_TYPE_PAO can have random angles. Their row
    /// then contains two minimum angles, followed by two maximum angles.
    /// </summary>
    float Tangent(int index)
    {
        var angles = row.vitro_params;
        if (angles.Count <= index) return 0;
        var angle = row.vitro_type == VITRO_TYPE_PAO && angles.Count > index + 2
            ? GameUtils.getRandomInArea(Math.Min(angles[index], angles[index + 2]), Math.Max(angles[index], angles[index + 2])) : angles[index];
        return MathF.Tan(angle * MathF.PI / 180);
    }

    Vector3 ArcPositionAt(float share)
    {
        var center = (start + destination) / 2 - new Vector3(0, Vector3.Distance(start, destination) / 2, 0);
        var (from, to) = (start - center, destination - center);
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(from), Vector3.Normalize(to)), -1, 1));
        if (angle < 0.001f) return destination;
        return center + (from * MathF.Sin((1 - share) * angle) + to * MathF.Sin(share * angle)) / MathF.Sin(angle);
    }
}
