namespace Client;

public static class ModelDefine
{
    /// <summary>The model table contains the scales of images in thousandths. Dividing them by this number gives the real scale.</summary>
    public const float PICTURE_SCALE_RATE = 1000;

    /// <summary>The sizes of models in windows. The model table has a scale for each size.</summary>
    public enum ModelShowRateType
    {
        SMALL = 1,
        NORMAL = 2,
        BATTLE = 3,
        SCENARIO = 4,
        MONSTER = 5,
    }
}
