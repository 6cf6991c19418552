namespace Client;

/// <summary>The reason for entering a town.</summary>
public enum BackCityFrom
{
    NORMAL = 0,
    FROM_EXPLORE = 1,
    VISIT_OTHER = 2,
}
