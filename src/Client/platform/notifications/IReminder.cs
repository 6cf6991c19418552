namespace Client;

/// <summary>The features that remind the player, in the order in which they are asked.</summary>
public enum Reminders { Treatment, Robots, Sallies, Buildings, ThreeDays, Recruiting, SevenDays, Stamina }

/// <summary>A manager whose timers the phone tells of while the game is away.</summary>
public interface IReminder
{
    Reminders Place { get; }

    /// <summary>Calls <see cref="NotificationManager.AddNotification"/> for each timer that runs.</summary>
    void updateNotifycation();
}
