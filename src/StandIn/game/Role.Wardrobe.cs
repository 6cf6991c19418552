using ItemType = Shared.ItemDefine.ItemType;

namespace StandIn;

public sealed partial class Role
{
    /// <summary>The portrait frame that every role owns.</summary>
    public const int DefaultFrame = 16_001;

    public int DefaultPortrait => PortraitOf(FirstHero);

    public Wardrobe Wardrobe => State<Wardrobe>();

    public int PortraitOf(int hero) => Game.Table<head_portrait_proto>()._table.FirstOrDefault(row => row.name == $"HERO_{hero}_NAME")?.Number ?? 0;

    public void AddPortrait(int hero)
    {
        if (PortraitOf(hero) is var icon and not 0 && Wardrobe.Icons.TryAdd(icon, 0)) Send(new icon_add_s2c(new icon_data(icon, 0)));
    }

    /// <summary>Adds a title or a frame to the role's wardrobe. Titles and frames are not stored in the bag.</summary>
    void AddToWardrobe(int proto)
    {
        if (TypeOf(proto) == ItemType.TITLE)
        {
            Wardrobe.Titles[proto] = 0;
            if (!IsPlaying) Wardrobe.NewTitles.Add(proto);
            Send(new title_add_s2c(new title_data(proto, 0)));
            return;
        }
        Wardrobe.Frames[proto] = 0;
        Send(new frame_add_s2c(new frame_data(proto, 0)));
    }

    public void SetText(uint key, string text)
    {
        Record.Texts[key] = text;
        Send(new object_update_s2c([new kvobject { key = key, value = text }]));
        if (key == RoleKey.Name) SendProfileToGuild();
    }
}
