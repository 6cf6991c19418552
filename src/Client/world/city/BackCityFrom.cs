namespace Client;

/// <summary>From where the player comes back to the city.</summary>
public enum BackCityFrom
{
    NORMAL = 0,
    FROM_EXPLORE = 1,
    VISIT_OTHER = 2,
}
