namespace Client;

public enum ItemTabType
{
    Item = 0,
    Resource = 1,
    Circuit = 2,
    Robot = 3,
    HuShenfu = 4,
}
