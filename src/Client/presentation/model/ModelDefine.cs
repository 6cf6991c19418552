namespace Client;

public static class ModelDefine
{
    /// <summary>Scales of pictures stand in thousandths in the table of models.</summary>
    public const float PICTURE_SCALE_RATE = 1000;

    /// <summary>How large a model shows in a window; the table of models holds a size for each.</summary>
    public enum ModelShowRateType
    {
        SMALL = 1,
        NORMAL = 2,
        BATTLE = 3,
        SCENARIO = 4,
        MONSTER = 5,
    }
}
