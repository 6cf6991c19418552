namespace Client;

public static class MainUIDefine
{
    public enum MainUIShowType
    {
        NORMAL = 1,
        /// <summary>Something else takes the touches: the buttons are gone.</summary>
        WITHOUT_TOUCHAREA = 2,
    }
}
