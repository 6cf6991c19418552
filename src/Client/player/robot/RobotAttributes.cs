namespace Proto;

public sealed partial class robot_attr_protoItem
{
    /// <summary>What a level of the attribute is worth on a robot of so many stars.</summary>
    public int OfStars(int stars) => stars switch
    {
        1 => star1,
        2 => star2,
        3 => star3,
        4 => star4,
        5 => star5,
        _ => 0,
    };
}
