/*
 * Keeps players' comments on kinds of heroes in one CommentBook that all roles share, and each
 * role's daily counts and last search in its CommentReader. Find stores the sorted IDs of the
 * matching comments and sends the first page, and later requests continue through Next. Publish
 * and Like change the shared book, and RemoveRole takes a role's comments and likes out of it.
 */
namespace StandIn;

public sealed class HeroComments(Game game) : IFeature
{
    const int PageSize = 10, MaxTextLength = 100, MaxPerDay = 3;
    /// <summary>
    /// Any other sort rule sorts by likes.
    /// </summary>
    const byte SortByLatest = 2;

    public sealed class Comment
    {
        public long Id;
        /// <summary>
        /// The kind of hero, not a hero that some player owns.
        /// </summary>
        public int Hero;
        public long Author;
        public string Text = "";
        public int Time;
        /// <summary>
        /// The IDs of the roles that like the comment. A set, so that each role counts once.
        /// </summary>
        public HashSet<long> Likes = [];
    }

    public sealed class CommentBook
    {
        /// <summary>
        /// Only goes up, even when comments are removed, so an ID in a stored search can't come to
        /// mean a different comment.
        /// </summary>
        public long LastId;
        public List<Comment> Comments = [];
    }

    public sealed class CommentReader
    {
        /// <summary>The number of comments that the player has written about each hero today.</summary>
        [JsonPropertyName("Written")] public SortedDictionary<int, byte> CommentsToday = [];
        /// <summary>The IDs of the comments that the last search has found.</summary>
        [JsonPropertyName("Found")] public long[] SearchResults = [];
        [JsonPropertyName("Shown")] public int SentResultCount;
    }

    CommentBook Comments => game.Store.Get<CommentBook>("comments");

    public void Register(Routes on)
    {
        on.Msg<hero_assess_query_c2s>(Find);
        on.Msg<hero_assess_more_info_c2s>((role, _) => role.Send(new hero_assess_more_info_s2c(Next(role))));
        on.Msg<hero_assess_publish_c2s>(Publish);
        on.Msg<hero_assess_like_c2s>(Like);
    }

    public void NewDay(Role role)
    {
        role.State<CommentReader>().CommentsToday.Clear();
        role.Send(new hero_assess_times_clear_s2c());
    }

    public void OnLogin(Role role) =>
        role.Send(new hero_assess_init_s2c([.. role.State<CommentReader>().CommentsToday.Select(each => new hero_assess_times(each.Key, each.Value))]));

    public void RemoveRole(Role role)
    {
        var comments = Comments.Comments;
        comments.RemoveAll(comment => comment.Author == role.Id);
        // Likes that the role gave to other players' comments go too, which lowers their counts.
        foreach (var comment in comments) comment.Likes.Remove(role.Id);
    }

    void Find(Role role, hero_assess_query_c2s ask)
    {
        var found = Comments.Comments.Where(comment => comment.Hero == ask.hero_protoid && !role.HasBlocked(comment.Author));
        var reader = role.State<CommentReader>();
        // Sorting is stable, so comments with equally many likes stay in the book's order, oldest
        // first. Only IDs are stored, so each page shows the likes at the time it is sent.
        reader.SearchResults = [.. (ask.sort_rule == SortByLatest ? found.OrderByDescending(comment => comment.Id) : found.OrderByDescending(comment => comment.Likes.Count))
            .Select(comment => comment.Id)];
        reader.SentResultCount = 0;
        role.Send(new hero_assess_info_s2c(Next(role)));
    }

    hero_assess_content[] Next(Role role)
    {
        var reader = role.State<CommentReader>();
        // Comments removed since the search are found as null, and OfType drops them.
        hero_assess_content[] page = [.. reader.SearchResults.Skip(reader.SentResultCount).Take(PageSize).Select(id => Comments.Comments.Find(comment => comment.Id == id)).OfType<Comment>()
            .Select(comment => ToWire(role, comment))];
        // Counts the IDs used, not the comments sent. If two of the first ten are gone, the page
        // has eight comments and the next still starts at the eleventh ID.
        reader.SentResultCount += PageSize;
        return page;
    }

    void Publish(Role role, hero_assess_publish_c2s ask)
    {
        role.HeroRow(ask.hero_protoid);
        var text = Clean(ask.content);
        // Measured after cleaning, so a text made only of control characters counts as empty. 100
        // characters are accepted, 101 are not.
        Refusal.If(text.Length is 0 or > MaxTextLength, Refusal.InvalidText);
        var written = role.State<CommentReader>().CommentsToday;
        Refusal.If(written.GetValueOrDefault(ask.hero_protoid) >= MaxPerDay, Refusal.TooManyComments);
        var comment = new Comment { Id = ++Comments.LastId, Hero = ask.hero_protoid, Author = role.Id, Text = text, Time = game.Now };
        // Has to come before Add. The new comment has no likes yet and could otherwise be the one
        // removed.
        MakeRoom(ask.hero_protoid);
        Comments.Comments.Add(comment);
        written[ask.hero_protoid] = (byte)(written.GetValueOrDefault(ask.hero_protoid) + 1);
        role.Send(new hero_assess_times_update_s2c(new hero_assess_times(ask.hero_protoid, written[ask.hero_protoid])));
        role.Send(new hero_assess_publish_success_s2c(ToWire(role, comment)));
    }

    /// <summary>If a hero has too many comments, removes the one with the fewest likes.</summary>
    void MakeRoom(int hero)
    {
        const int max = 200;
        Comment[] all = [.. Comments.Comments.Where(comment => comment.Hero == hero)];
        // With 200 comments, one goes and the new one brings the number back to 200. MinBy returns
        // the first of several equals, so the oldest of the least liked goes.
        if (all.Length >= max) Comments.Comments.Remove(all.MinBy(static comment => comment.Likes.Count)!);
    }

    void Like(Role role, hero_assess_like_c2s ask)
    {
        var comment = Comments.Comments.Find(each => each.Id == ask.id) ?? throw new Refusal(Refusal.Failed);
        // Add returns false if the role already likes the comment, so a second like is refused.
        Refusal.If(!comment.Likes.Add(role.Id), Refusal.Failed);
        role.Send(new hero_assess_like_success_s2c(comment.Id));
    }

    /// <summary>Removes control characters. Also replaces square brackets, since the client would read them as formatting codes.</summary>
    static string Clean(string text) => PlayerTexts.CleanUp(string.Concat(text.Where(letter => !char.IsControl(letter))).Replace('[', '(').Replace(']', ')'));

    hero_assess_content ToWire(Role reader, Comment comment) =>
        new(comment.Id, game.Role(comment.Author).Display(), comment.Text, comment.Time, comment.Likes.Count, comment.Likes.Contains(reader.Id) ? (byte)1 : (byte)0);
}
