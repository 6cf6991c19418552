namespace Client;

// Many plates in little room: numbers are there for who is aimed at or struck, and plates step aside for each other.
public sealed partial class BaseCreatureHeadUI
{
    const float StruckTime = 1.6f;
    const float PlateWidth = 140, PlateHeight = 34, StatesHeight = 30, NaturesHeight = 28, MaxRise = 96, Quickness = 0.3f;

    /// <summary>Seconds for which the number still shows that his health has changed.</summary>
    float struck;
    /// <summary>How far he makes room, and how far he has got.</summary>
    float wantedRise, rise;

    float Top => Node.LocalPosition.Y + wantedRise + PlateHeight + (m_addBuffs.Count > 0 ? StatesHeight : 0);

    /// <summary>What hangs below the bar: a monster's nature, or ailments.</summary>
    float Hanging => hasNature || m_abnormalform.Active ? NaturesHeight : 0;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!is_init) return;
        struck -= World.Clock.UnscaledDelta;
        m_hpLb.Node.Active = struck > 0 || Battle is { IsInSelfAction: true } battle && battle.GetChooseTarget() is { } aim && aim.p_data == m_herodata;
        wantedRise = Math.Min(MaxRise, RoomNeeded());
        rise += (wantedRise - rise) * Quickness;
        m_posform.LocalPosition = m_posform.LocalPosition with { Y = rise };
    }

    /// <summary>Whoever stands further back goes up above those in front of him.</summary>
    float RoomNeeded()
    {
        var place = Node.LocalPosition;
        var needed = 0f;
        foreach (var head in HeadManager.Instance.getAllhead())
        {
            if (head is not BaseCreatureHead { Plate: { } other } || other == this) continue;
            var below = other.Node.LocalPosition;
            if (below.Y < place.Y && MathF.Abs(below.X - place.X) < PlateWidth) needed = Math.Max(needed, other.Top + Hanging - place.Y);
        }
        return needed;
    }
}
