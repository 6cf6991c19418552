using Engine;

namespace Renderer;

/// <summary>Whom a picture's name means: a hero or monster of the cast, a hero by number, or one made up for the name.</summary>
static class Sitters
{
    public static FigureModel Find(string who)
    {
        var book = ArtBook.Shared;
        if (book.Heroes.ContainsKey(who) || book.Monsters.ContainsKey(who) || book.Kin.ContainsKey(who)) return Cast.Creature(who);
        return Cast.Hero("", int.TryParse(who, out var number) ? number : (int)(Seed.Of(who) & 0xFFFF) + 1);
    }
}

/// <summary>A number that a name always gives, in every run.</summary>
static class Seed
{
    public static uint Of(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        return hash ^ hash >> 15;
    }
}
