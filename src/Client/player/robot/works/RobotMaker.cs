namespace Client;

public enum MakerType { Idle = 0, Work = 1, Complete = 2, Lock = 3 }

/// <summary>A bench of the works. Whoever holds it sees what the servers say of it next.</summary>
public sealed class RobotMaker
{
    public int m_index;
    /// <summary>A <see cref="MakerType"/>.</summary>
    public int m_status;
    /// <summary>Seconds that were left when the servers told.</summary>
    public int m_sectofinish;
    /// <summary>When that was, by the device's clock.</summary>
    public int m_starttimes;
    /// <summary>Anything but 0 once the guild has been asked.</summary>
    public byte m_helptag;
    public int m_helptimes;

    public RobotMaker(robot_maker maker) => Update(maker);

    /// <summary>The next one, which the player does not have yet.</summary>
    public RobotMaker(int index) => (m_index, m_status) = (index, (int)MakerType.Lock);

    public MakerType Status => (MakerType)m_status;

    public void Update(robot_maker maker)
    {
        (m_index, m_status, m_helptag, m_helptimes) = (maker.index, maker.status, maker.help_tag, maker.help_times);
        // Without the time that the message was on its way.
        m_sectofinish = maker.sec_to_finish + maker.send_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp();
        m_starttimes = TimeUtils.GetTime();
    }

    /// <summary>Seconds left.</summary>
    public int getNeedtime() => Math.Max(m_sectofinish + m_starttimes - TimeUtils.GetTime(), 0);

    /// <summary>The whole time, as far as the client has seen it.</summary>
    public int GetCurCountTotalTime() => Math.Max(m_sectofinish, 0);
}
