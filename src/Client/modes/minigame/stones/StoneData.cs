namespace Client;

public enum StoneType { NormalStone = 0, BigStone = 1, Defence = 2, Properties = 3, Clock = 4 }

public enum StoneMoveDirection { Left = 0, Right = 1 }

/// <summary>A falling object: a stone or a bonus.</summary>
public abstract class StoneData
{
    protected StoneData(StoneType type)
    {
        this.type = type;
        CreateInfo();
    }

    public StoneType type { get; }
    public string? resstr { get; private set; }
    public string? bgstr { get; private set; }
    /// <summary>
    /// The start value of the countdown that ends the effect. 0 if the effect has no time limit. The effect lasts much longer than this number of
    /// seconds: the countdown is updated only twice a second, and each update subtracts only the length of one frame.
    /// </summary>
    public float m_deflefttime { get; protected init; }
    public float m_lefttime { get; private set; }
    public bool m_EventTirgger { get; protected set; }

    public void CreateInfo()
    {
        if (stone_fall_proto.Instance.FindById((int)type) is { } row) (resstr, bgstr) = (row.icon, row.iconbg);
    }

    /// <summary>Called when the player catches the object. Starts its effect.</summary>
    public void effectStart(StoneFallData data)
    {
        Effect(data);
        if (m_deflefttime > 0) (m_lefttime, m_EventTirgger) = (m_deflefttime, true);
    }

    public void UpdateDef(StoneFallData data)
    {
        if (m_lefttime > 0) m_lefttime -= World.Current.Clock.Delta;
        else if (m_deflefttime > 0)
        {
            DeEffect(data);
            m_EventTirgger = false;
        }
    }

    public virtual void Effect(StoneFallData data)
    {
        if (type >= StoneType.Defence) SoundManager.Instance.playUIEffectSound("UI_game_shiqu.mp3");
    }

    public virtual void DeEffect(StoneFallData data) { }
}

public sealed class NormalStone(int subhp) : StoneData(StoneType.NormalStone)
{
    public int m_subhp { get; } = subhp;

    public override void Effect(StoneFallData data)
    {
        data.subHp(m_subhp);
        base.Effect(data);
    }
}

/// <summary>A large stone. It costs health, and also slows the player down for a while.</summary>
public sealed class BigStone : StoneData
{
    public BigStone(int subhp, float subspeed, float defaulttime) : base(StoneType.BigStone)
    {
        m_subhp = subhp;
        m_subspeed = subspeed;
        m_deflefttime = defaulttime;
    }

    public int m_subhp { get; }
    public float m_subspeed { get; }

    public override void Effect(StoneFallData data)
    {
        data.subHp(m_subhp);
        data.m_movespeed -= m_subspeed;
        base.Effect(data);
    }

    public override void DeEffect(StoneFallData data) => data.m_movespeed += m_subspeed;
}

/// <summary>A shield that blocks one hit.</summary>
public sealed class DefenceStone() : StoneData(StoneType.Defence)
{
    public override void Effect(StoneFallData data)
    {
        StoneFallManager.Instance.AddStoneEffect();
        m_EventTirgger = true;
        data.m_consumeStone = this;
        base.Effect(data);
    }

    public override void DeEffect(StoneFallData data)
    {
        SoundManager.Instance.playUIEffectSound("UI_game_hudun.mp3");
        StoneFallManager.Instance.RemoveStoneEffect();
        m_EventTirgger = false;
        data.m_consumeStone = null;
    }
}

/// <summary>A bomb that the player can keep. Using it removes all falling objects.</summary>
public sealed class PropertyStone() : StoneData(StoneType.Properties)
{
    public override void Effect(StoneFallData data)
    {
        m_EventTirgger = true;
        data.m_useeffectStone = this;
        base.Effect(data);
    }

    public override void DeEffect(StoneFallData data)
    {
        SoundManager.Instance.playUIEffectSound("UI_game_zhadan.mp3");
        data.m_allStone.Clear();
        StoneFallManager.Instance.UsePropertyStone();
        data.m_useeffectStone = null;
        m_EventTirgger = false;
    }
}

/// <summary>A clock that slows down all falling objects for a while.</summary>
public sealed class ClockStone : StoneData
{
    public ClockStone(float lefttime, float fallspeed) : base(StoneType.Clock) => (m_deflefttime, m_fallspeed) = (lefttime, fallspeed);

    public float m_fallspeed { get; }

    public override void Effect(StoneFallData data)
    {
        data.p_fallSpeed -= m_fallspeed;
        base.Effect(data);
    }

    public override void DeEffect(StoneFallData data) => data.p_fallSpeed += m_fallspeed;
}
