namespace Proto;

public sealed partial class robot_attr_protoItem
{
    /// <summary>Returns the attribute's value per level for a robot with this many stars.</summary>
    public int ValuePerLevel(int stars) => stars switch
    {
        1 => star1,
        2 => star2,
        3 => star3,
        4 => star4,
        5 => star5,
        _ => 0,
    };
}
