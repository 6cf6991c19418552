namespace Shared;

public static class BuildingInfoDefine
{
    public enum BuildingVisitType { LIKE = 1, FARM = 2, FRUIT = 3, FISHPOOL = 4, SNAKE_BUY = 5, WISH_POOL = 6 }
}
