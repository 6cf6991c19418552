namespace StandIn.Tests;

static class Belongings
{
    /// <summary>What finds no room in the bag lies in a letter.</summary>
    public static long CountWithLetters(this Role role, int thing) =>
        role.Count(thing) + role.State<Mailbox>().Letters.SelectMany(static letter => letter.Things).Where(each => each.protoid == thing).Sum(static each => (long)each.count);
}
