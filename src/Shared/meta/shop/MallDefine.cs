namespace Shared;

/// <summary>The type of a purchase limit, such as a maximum number per day.</summary>
public enum MallLimitType { NORMAL = 0, DAY = 1, WEAK = 2, MONTH = 3, ACTIVE = 4, LEVEL = 5 }
