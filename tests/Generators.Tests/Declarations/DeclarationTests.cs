namespace Generators.Tests.Declarations;

public class DeclarationTests
{
    const string RangeLine = "range 1 99\n";
    const string LoadLine = "load a b\n";

    [Theory]
    [InlineData("", "")]
    [InlineData("record r # note\n  at int32 # place\nmessage 1 m_s2c unreceived\n  list r[]\nmessage 2 m_c2s nosign nolock\n  one r\n", "")]
    [InlineData("record r\n  class int32\n  new string\n  void r[]\nmessage 1 m_s2c unreceived\n  class r\n  at int32", "")]
    [InlineData("message 1 m_s2c unreceived\n  msgid int32", "MSG009 3:3")]
    [InlineData("record r\n  encode int32", "MSG009 3:3")]
    [InlineData("record r\n  at int32[][]", "MSG008 3:6")]
    [InlineData("mesage 1 m_s2c", "MSG001 2:1")]
    [InlineData("message one m_s2c", "MSG002 2:1")]
    [InlineData("message 70000 m_s2c", "MSG002 2:1")]
    [InlineData("record r\n  at", "MSG003 3:3")]
    [InlineData("record r\n  a-b int32", "MSG004 3:3")]
    [InlineData("message 1 m", "MSG005 2:11")]
    [InlineData("message 1 m_s2c nolock", "MSG006 2:17")]
    [InlineData("message 1 m_c2s nolock nolock", "MSG006 2:24")]
    [InlineData("range 9", "MSG007 2:1")]
    [InlineData("packet Sally", "MSG014 2:1")]
    [InlineData("message 1 m_s2c : n_s2c\nmessage 2 n_s2c", "MSG016 2:19")]
    [InlineData("message 1 m_s2c\nmessage 2 n_s2c : m_s2c\n  at int32", "MSG003 4:3")]
    [InlineData("event M", "EVT001 2:1")]
    [InlineData("record r\n  at int", "MSG008 3:6")]
    [InlineData("record r\n  at m_c2s\nmessage 1 m_c2s", "MSG008 3:6")]
    [InlineData("record r\nrecord r", "MSG009 3:8")]
    [InlineData("record r\n  at byte\n  at byte", "MSG009 4:3")]
    [InlineData("message 7 a_s2c\nmessage 7 b_c2s", "MSG010 3:9")]
    [InlineData("record a\n  next b\nrecord b\n  next a\nrecord c\n  next c[]", "MSG011 3:3")]
    [InlineData("message 100 m_s2c", "MSG012 2:9")]
    [InlineData("range 99 200", "MSG013 2:1")]
    public void Invalid_message_declaration_is_an_error_at_its_location(string text, string errors) =>
        Assert.Equal(errors, Generated.From(new WireGenerator(), ("feature/a.msg", RangeLine + text)).Errors());

    [Theory]
    [InlineData("", "")]
    [InlineData("table a languages=2-9,11\n  word string translated -> b # note\ntable b\n  key int json=k -> a|b a[0] b.key[1:] b[::2]", "")]
    [InlineData("tabel a", "TBL001 2:1")]
    [InlineData("table a\n  word", "TBL002 3:3")]
    [InlineData("table a\n  word string translate", "TBL002 3:15")]
    [InlineData("table a\n  word text", "TBL003 3:8")]
    [InlineData("table a\n  a-b int", "TBL004 3:3")]
    [InlineData("table a\n  id int", "TBL005 3:3")]
    [InlineData("table a\ntable a", "TBL005 3:7")]
    [InlineData("table a languages=all\n  word string", "TBL006 2:9")]
    [InlineData("table a\n  word string translated", "TBL007 3:3")]
    [InlineData("table a languages=2\n  word string", "TBL008 2:7")]
    [InlineData("table a\n  key int -> b[x]", "TBL009 3:14")]
    [InlineData("table a\n  key int ->", "TBL009 3:11")]
    [InlineData("table a\n  key int -> c", "TBL010 3:14")]
    [InlineData("table a\n  key int -> a.kye", "TBL011 3:14")]
    [InlineData("table c", "TBL012 2:7")]
    public void Invalid_table_declaration_is_an_error_at_its_location(string text, string errors)
    {
        (string, string)[] others = [.. new[] { "a", "b" }.Where(name => !text.Contains("table " + name)).Select(name => ($"other/{name}.tbl", "table " + name))];
        Assert.Equal(errors, Generated.From(new TableGenerator(), [("feature/a.tbl", LoadLine + text), .. others]).Errors());
    }

    [Fact]
    public void Error_about_a_duplicate_message_ID_suggests_free_ones()
    {
        const string text = "range 1 4\nrange 5 9\nmessage 2 a_s2c\nmessage 2 b_s2c\nmessage 7 c_s2c";
        var error = Assert.Single(Generated.From(new WireGenerator(), ("a.msg", text)).Diagnostics);
        Assert.EndsWith("free are 1, 3-4, 5-6", error.GetMessage());
    }

    [Fact]
    public void Files_with_the_same_name_in_two_features_do_not_conflict()
    {
        var result = Generated.From(new WireGenerator(), ("one/a.msg", RangeLine), ("two/a.msg", "record r"));
        Assert.Equal("", result.Errors());
        Assert.Equal(3, result.GeneratedTrees.Length);
    }
}
