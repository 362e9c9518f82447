/*
 * Parses table data into the shared Statics and checks how rows are taken over, kept in a cache
 * file and read through the lookups built on them. Each test gets its own Online, which writes
 * small tables and calls Restore; Take then lays further tables over those. Checks on item ids and
 * events go through the same shared tables, so the rows a test needs must be taken before the
 * lookup that relies on them.
 */
using ServerStatics;

namespace Zemvora2.Tests;

public sealed class StaticsTests : IDisposable
{
    readonly Online _online = new();

    static Statics Tables => Statics.Instance;

    public void Dispose() => _online.Dispose();

    /// <summary>
    /// Computed the same way as the cache's own file name, so that a test can damage that very
    /// file.
    /// </summary>
    string CacheFile => Path.Combine(Device.DataFolder, "Statics".MD5());

    static void Take(string tables) => Tables.Parse(JsonNode.Parse(tables));

    [Fact]
    public void An_answer_changes_the_tables_it_names_and_a_restart_has_them_all()
    {
        // Id 2 comes twice: the later row wins but keeps the first place. Row 1 names no order and
        // gets 0, and the bare 7 is skipped.
        Take(
            """{"notice":{"version":3,"data":[{"id":2,"market":"all"},{"id":1},{"id":2,"order":5},7]},"foo":{"version":5,"data":[{"id":1}]}}"""
        );
        // An empty array raises notice to version 4 and keeps its rows.
        Take("""{"notice":{"version":4,"data":[]},"item":{"version":9,"data":[{"id":11,"grade":"2"}]}}""");
        Take("""{"item":{"version":10,"data":{"0":{"id":12}}}}"""); // no array
        // Version 10 of item came without an array. It is named here, but after Restore the
        // version is 9 again, the last one whose rows were taken.
        Assert.Equal("""{"item":10}""", Tables.GetVersions());

        // The first round reads the tables as the answers left them, the second as Restore brought
        // them back. stage_s1 was named by no answer, so it has the 40 rows of the content and
        // version 0.
        for (var start = 0; start < 2; start++)
        {
            Assert.Equal([(2, 5), (1, 0)], Tables.notice.Values.Select(row => (row.id, row.order)));
            Assert.Equal(2, Item.GetGrade(11));
            Assert.Equal(40, Tables.stage_s1.Count);
            Tables.Restore();
            var versions = JsonNode.Parse(Tables.GetVersions()!);
            Assert.Equal(
                (4, 5, 9, 0),
                (versions["notice"].AsInt, versions["foo"].AsInt, versions["item"].AsInt, versions["stage_s1"].AsInt)
            );
        }
    }

    [Theory]
    [InlineData("garbage")]
    [InlineData("")]
    public void A_damaged_file_gives_way_to_the_tables_of_the_program(string content)
    {
        // Three values tell the sources apart: 9 would come from the cache, 0 from the default of
        // Get, and the expected 5 from the table that Online wrote.
        Take("""{"systems":{"version":1,"data":[{"key":"heart_max","value":"9"}]}}""");
        File.WriteAllText(CacheFile, content);
        Tables.Restore();
        Assert.Equal(5, Tables.systems.Get("heart_max", 0));
    }

    [Fact]
    public void Settings_read_as_what_is_asked_for()
    {
        Take(
            """{"systems":{"version":1,"data":[{"key":"a","value":"abc"},{"key":"b","value":"12.5"},{"key":"remote_report_client_version","value":"2.5.0"}]}}"""
        );
        // The type of the default decides how the text is read. A value that is no number gives 0,
        // not the default 7, which is kept for a key that does not exist.
        Assert.Equal(
            (0, 7, 12.5, "12.5"),
            (
                Tables.systems.Get("a", 7),
                Tables.systems.Get("missing", 7),
                Tables.systems.Get("b", 0.0),
                Tables.systems.Get("b", "")
            )
        );
        Assert.True(Tables.IsEnabledRemoteReport());
    }

    /// <summary>
    /// Case, spaces and line breaks do not count, and ALL fits any store. The store none fits a row
    /// that does not name it.
    /// </summary>
    [Theory]
    [InlineData("Google, OneStore", "ONESTORE", true)]
    [InlineData("Google, OneStore", "apple", false)]
    [InlineData("ALL", "apple", true)]
    [InlineData("one store,\n", "onestore", true)]
    [InlineData("google,", "none", true)]
    public void Rows_name_their_stores(string stores, string store, bool isFor) =>
        Assert.Equal(isFor, MarketChecker.CheckEnableMarket(new Notice { market = stores }, store));

    /// <summary>
    /// Both ends belong to the span: in the second row start, end and the moment asked for are the
    /// same. A span that ends before it starts, or has an unreadable or empty date, is off.
    /// </summary>
    [Theory]
    [InlineData("2026-01-01 00:00:00", "2026-01-31", true)]
    [InlineData("2026-01-10 12:00:00", "2026-01-10 12:00:00", true)]
    [InlineData("2026-01-31", "2026-01-01", false)]
    [InlineData("soon", "2026-01-31", false)]
    [InlineData("2026-01-01", "", false)]
    public void Rows_name_their_time(string start, string end, bool isOn) =>
        Assert.Equal(
            isOn,
            DateTimeChecker.CheckEnableDateTime(
                new GameEvent { start_at = start, end_at = end },
                new(2026, 1, 10, 12, 0, 0)
            )
        );

    /// <summary>
    /// The path is the key and its version joined by an underscore. Two of the refused keys do
    /// stand in the table, so having a row is not enough: a key that climbs out of the folder or is
    /// empty gets null.
    /// </summary>
    [Theory]
    [InlineData("sound", "sound_12")]
    [InlineData("../sound", null)]
    [InlineData("", null)]
    [InlineData("missing", null)]
    public void Content_files_lie_in_the_data_folder(string key, string? file)
    {
        Take(
            """{"cdn_url":{"version":1,"data":[{"id":1,"file_key":"sound","file_ver":12},{"id":2,"file_key":"../sound"},{"id":3,"file_key":""}]}}"""
        );
        Assert.Equal(file is null ? null : $"{Device.DataFolder}/{file}", Tables.cdn_url.GetCdnDataPath(key));
    }

    /// <summary>
    /// The parts are type, sub id and count. A minus before the type means MESSAGE and is taken
    /// off, so -3 gives type 3. A range such as 100-500 leaves the count at 0. Two parts, or parts
    /// that are no numbers, give zeros and UNKNOWN.
    /// </summary>
    [Theory]
    [InlineData("1:0:100", 1, 0, 100, EItemSendingType.DIRECT, "RUBY")]
    [InlineData("-3:2:1", 3, 2, 1, EItemSendingType.MESSAGE, "RANDOM_BLIV")]
    [InlineData("2:0:100-500", 2, 0, 0, EItemSendingType.DIRECT, "COIN")]
    [InlineData("15:103:1", 15, 103, 1, EItemSendingType.DIRECT, "WHIPPING_CREAM")]
    [InlineData("3:40:1", 3, 40, 1, EItemSendingType.DIRECT, "TIMED")]
    [InlineData("1:0", 0, 0, 0, EItemSendingType.UNKNOWN, "ITEM_NAME_DEFAULT")]
    [InlineData("x:0:y", 0, 0, 0, EItemSendingType.UNKNOWN, "ITEM_NAME_DEFAULT")]
    public void Item_ids_name_goods(string text, int type, int subId, int count, EItemSendingType sending, string name)
    {
        // Only the row 3:40:1 needs this table: its name TIMED comes from item 40.
        Take("""{"item":{"version":1,"data":[{"id":40,"infinite_target_id":27,"name":"TIMED"}]}}""");
        var goods = new ItemIdsData(text);
        Assert.Equal(
            (type, subId, count, sending, name.Locale()),
            (goods.item_type, goods.item_subId, goods.item_count, goods.item_sendingType, goods.name)
        );
    }

    /// <summary>
    /// Two parts give the first as the id. Three parts give 0 and log an error, while NONE gives 0
    /// without one. The unreadable etc must not get in the way.
    /// </summary>
    [Theory]
    [InlineData("12,7", 12)]
    [InlineData("12,7,3", 0)]
    [InlineData("NONE", 0)]
    public void Events_name_the_row_with_their_settings(string connected, int id)
    {
        if (connected == "12,7,3")
            LoggedErrors.Expect("invalid length");
        Assert.Equal(id, new GameEvent { conn_data_id = connected, etc = "broken" }.GetConnDataId());
    }

    [Fact]
    public void Only_its_row_makes_an_item_a_timed_one()
    {
        Take("""{"item":{"version":1,"data":[{"id":27,"value":30},{"id":1,"infinite_target_id":27}]}}""");
        // Type 3 with sub id 27 is timed whatever its count, be it 0 or a range. Sub id 1 is not,
        // although its row points to 27, and neither is 27 under another type. -2147483648 has no
        // positive counterpart in an int, so taking off its minus needs care.
        var goods = ItemIdsData.ParseItemIDs("3:27:0,3:27:1-2,3:1:1,2:27:1,-2147483648:27:1");
        Assert.Equal([true, true, false, false, false], goods.Select(item => item.IsUnlimited));
    }

    /// <summary>
    /// The kind is the first part and the count the last. An unreadable count gives 0 and keeps the
    /// kind, but a text that is not exactly one id of three parts gives null and -1.
    /// </summary>
    [Theory]
    [InlineData("3:2:5", "3", 5)]
    [InlineData("3:2:x", "3", 0)]
    [InlineData("3:2", null, -1)]
    [InlineData("3:2:5,3:4:1", null, -1)]
    public void One_item_id_comes_apart(string text, string? kind, int count) =>
        Assert.Equal((kind, count), (Item.ToId(text), Item.ToCount(text)));

    [Fact]
    public void Lookups_find_the_next_run_a_currency_and_the_products_of_a_store()
    {
        // These tables name no version and are taken all the same. The runs are out of order on
        // purpose: on January 2 run 1 has begun, and run 3 in February comes before run 2 in
        // March.
        Take(
            """
            {
              "game_event": {"data": [
                {"id": 1, "event_id": 3, "start_at": "2026-01-01"},
                {"id": 2, "event_id": 3, "start_at": "2026-03-01"},
                {"id": 3, "event_id": 3, "start_at": "2026-02-01"}
              ]},
              "systems": {"data": [{"key": "currency_google", "value": "a:b:c, krw:won"}]},
              "payment": {"data": [
                {"id": 1, "market": "google", "market_item_id": "ruby"},
                {"id": 2, "market": "google", "market_item_id": "ruby"},
                {"id": 3, "market": "apple", "market_item_id": "other"}
              ]}
            }
            """
        );
        Assert.Equal(3, Tables.game_event.Get(3, new DateTime(2026, 1, 2))?.id);
        // Case does not matter on the way in, and the symbol comes back in capitals. a:b:c has one
        // part too many, so a is not found.
        Assert.Equal(
            ("WON", null),
            (Tables.GetCurrencySymbolName("Krw", "GOOGLE"), Tables.GetCurrencySymbolName("a", "GOOGLE"))
        );
        // A product on two rows is given once, and that of the other store is left out.
        Assert.Equal(["ruby"], Payment.GetProductIdListByMarket("GOOGLE"));
    }

    [Fact]
    public void Texts_are_kept_by_their_address_and_only_when_they_are_a_table()
    {
        // Unlike the other tables, the data is an object that gives one address per language.
        Take("""{"locale":{"version":1,"data":{"ko":"http://a/locale/ko/5.json","en":"http://a/locale/en/5.json"}}}""");
        var locale = Tables.locale;
        Assert.True(locale.SetLocale(locale.GetUrl()!, """[{"key":"A","data":"x"},{"key":"B","data":"y"}]"""));
        Assert.Equal(("ko", true), (LocaleUrl.Language, locale.IsLatestVersion()));

        // Another language has another address, so the texts held are no longer the latest. Words
        // that are no table are refused, and B still gives the y taken before.
        LocaleUrl.Language = "en";
        Assert.False(locale.SetLocale(locale.GetUrl()!, "plain words"));
        Assert.Equal((false, "y"), (locale.IsLatestVersion(), "B".Locale()));
    }
}
