namespace Client;

// Saves space when there are many markers. Health is only shown as a number for the current target and after a change, and overlapping markers move
// up.
public sealed partial class BaseCreatureHeadUI
{
    const float StruckTime = 1.6f;
    const float PlateWidth = 140, PlateHeight = 34, StatesHeight = 30, NaturesHeight = 28, MaxRise = 96, Quickness = 0.3f;

    /// <summary>The remaining seconds for which the number is shown after a change of health.</summary>
    float hpTextSeconds;
    /// <summary>The distance that the marker has to move up, and the distance that it has already moved.</summary>
    float wantedRise, rise;

    float Top => Node.LocalPosition.Y + wantedRise + PlateHeight + (m_addBuffs.Count > 0 ? StatesHeight : 0);

    /// <summary>The height of the icons below the bar: a monster's traits or a hero's injuries.</summary>
    float Hanging => hasTraits || m_abnormalform.Active ? NaturesHeight : 0;

    protected override void OnUpdate()
    {
        if (!is_init) return;
        hpTextSeconds -= World.Clock.UnscaledDelta;
        m_hpLb.Node.Active = hpTextSeconds > 0 || Battle is { IsInSelfAction: true } battle && battle.GetChooseTarget() is { } aim && aim.p_data == m_herodata;
        wantedRise = Math.Min(MaxRise, RoomNeeded());
        rise += (wantedRise - rise) * Quickness;
        m_posform.LocalPosition = m_posform.LocalPosition with { Y = rise };
    }

    /// <summary>Returns how far the marker has to move up, so that it is above the markers in front of it.</summary>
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
