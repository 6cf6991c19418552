namespace Client;

/// <summary>The features that send reminders. Their reminders are added in this order.</summary>
public enum Reminders { Treatment, Robots, Sallies, Buildings, ThreeDays, Recruiting, SevenDays, Stamina }

/// <summary>A manager with timers. If a timer ends while the game is in the background, the phone notifies the player.</summary>
public interface IReminder
{
    Reminders Kind { get; }

    /// <summary>Calls <see cref="NotificationManager.AddNotification"/> for each running timer.</summary>
    void updateNotifycation();
}
