namespace Client;

/// <summary>A workbench of the robot works. Updates change this object instead of replacing it, so references to it stay valid.</summary>
public sealed class RobotMaker
{
    public int m_index;
    /// <summary>A <see cref="MakerType"/>.</summary>
    public int m_status;
    /// <summary>The remaining seconds of the robot's production, as of the last update.</summary>
    public int m_sectofinish;
    /// <summary>Not 0 if the player has asked the guild for help.</summary>
    public byte m_helptag;
    public int m_helptimes;

    Countdown left;

    public RobotMaker(robot_maker maker) => Update(maker);

    /// <summary>Creates a locked workbench, the next one that the player can get.</summary>
    public RobotMaker(int index) => (m_index, m_status) = (index, (int)MakerType.Lock);

    public MakerType Status => (MakerType)m_status;

    public void Update(robot_maker maker)
    {
        m_index = maker.index;
        m_status = maker.status;
        m_helptag = maker.help_tag;
        m_helptimes = maker.help_times;
        // Subtracts the time that the message took to arrive.
        m_sectofinish = maker.sec_to_finish + maker.send_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp();
        left = new Countdown(m_sectofinish);
    }

    /// <summary>Returns the remaining seconds of the robot's production.</summary>
    public int getNeedtime() => left.Value;

    /// <summary>
    /// Returns the total time for progress bars, in seconds. The client does not know how long the whole production takes, so this is the time that
    /// was left at the last update.
    /// </summary>
    public int GetCurCountTotalTime() => Math.Max(m_sectofinish, 0);
}
