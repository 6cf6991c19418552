namespace StandIn.Tests;

public sealed class PlayerNamesTests
{
    [Theory]
    [InlineData("  Rene\u0301e ", "Ren\u00E9e")]
    [InlineData("Hie\u0302\u0301u", "Hi\u1EBFu")]
    [InlineData("Vi\u00EA\u0323t", "Vi\u1EC7t")]
    [InlineData("\uFF21nn\u3000 B", "Ann B")]
    [InlineData("\u0418\u0306ra", "\u0419ra")]
    [InlineData("\u304B\u3099\u304F", "\u304C\u304F")]
    [InlineData("\u0627\u0654\u062D\u0645\u062F", "\u0623\u062D\u0645\u062F")]
    [InlineData("\u1112\u1161\u11AB\u1102\u1161", "\uD55C\uB098")]
    public void Names_are_stored_in_one_spelling(string typed, string stored) => Assert.Equal(stored, PlayerNames.Normalize(typed));

    [Theory]
    [InlineData("I\u015F\u0131l", "\u0131\u015F\u0131l")]
    [InlineData("\u0130pek", "ipek")]
    [InlineData("Jos\u00E9", "JOSE")]
    [InlineData("\u039D\u03AF\u03BA\u03BF\u03C2", "\u039D\u0399\u039A\u039F\u03A3")]
    [InlineData("Hi\u1EBFu", "hieu")]
    [InlineData("\u0623\u062D\u0645\u062F", "\u0627\u062D\u0645\u062F")]
    [InlineData("\u0E1B\u0E34\u0E48\u0E19", "\u0E1B\u0E34\u0E48\u0E19")]
    public void Player_is_found_by_a_simplified_name(string name, string typed) =>
        Assert.Equal(1, PlayerNames.Find(new Dictionary<string, long> { [name.ToLowerInvariant()] = 1, ["somebody"] = 2 }, typed));

    [Theory]
    [InlineData("Jos\u00E9", 1L)]
    [InlineData("jos\u00E8", 2L)]
    [InlineData("jose", null)]
    public void Ambiguous_name_finds_nobody(string typed, long? owner) =>
        Assert.Equal(owner, PlayerNames.Find(new Dictionary<string, long> { ["jos\u00E9"] = 1, ["jos\u00E8"] = 2 }, typed));

    [Theory]
    [InlineData("Ann", true)]
    [InlineData("Оса", true)]
    [InlineData("ปิ่น", true)]
    [InlineData("勇者Li", true)]
    [InlineData("नीं", true)]
    [InlineData("Idа", false)]
    [InlineData("Αnn", false)]
    [InlineData("Արամ", true)]
    [InlineData("M\u0585ra", false)]
    [InlineData("M\u0251ra", false)]
    [InlineData("Mi\u217Ca", false)]
    [InlineData("\U0001D400nn", false)]
    [InlineData("\u0301", false)]
    [InlineData("Ann\u00A0B", false)]
    public void Deceptive_names_are_refused(string name, bool isSound) => Assert.Equal(isSound, PlayerNames.IsValid(name));

    [Theory]
    [InlineData("ann", "Ann", true)]
    [InlineData("Оса", "Oca", true)]
    [InlineData("Oca", "Оса", true)]
    [InlineData("lda", "Ida", true)]
    [InlineData("Ida", "lda", true)]
    [InlineData("llia", "Ilia", true)]
    [InlineData("N\u0131ls", "Nils", true)]
    [InlineData("NoisyI", "Noisyl", true)]
    [InlineData("Noisyl", "Noisyi", false)]
    [InlineData("Noisyi", "Noisyl", false)]
    [InlineData("Ida", "LDA", false)]
    public void Name_that_looks_like_an_existing_one_is_refused(string name, string other, bool isTaken) =>
        Assert.Equal(isTaken, PlayerNames.IsTaken(name, entry => entry == other.ToLowerInvariant() ? other : null));

    [Theory]
    [InlineData("\u200B", "")]
    [InlineData("\u3164 \u200D", "")]
    [InlineData("\u202Edrawkcab", "drawkcab")]
    [InlineData("so\u200Bup \u2066x\u2069", "soup x")]
    [InlineData("می\u200Cخواهم 👩\u200D🍳", "می\u200Cخواهم 👩\u200D🍳")]
    public void Invisible_characters_are_removed_from_texts(string written, string read) => Assert.Equal(read, PlayerTexts.CleanUp(written));
}
