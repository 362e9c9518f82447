/*
 * Checks the analytics events by reading back the file they are written to, one JSON object a line
 * with an event name and its parameters. Sent picks the parameters of one event in the order of
 * writing, so a test acts in the game first and then compares. Lines pile up over a restart, which
 * is why later ones are taken by index.
 */
using Zemvora2.StandIns;

namespace Zemvora2.Tests;

public sealed class AnalyticsTests : GameTest
{
    /// <summary>The parameters of each event of that name in the file.</summary>
    internal static JsonNode[] Sent(string name) =>
        [
            .. File.ReadLines(AnalyticsFile.FilePath)
                .Select(static line => JsonNode.Parse(line))
                .Where(line => line["event"].Value == name)
                .Select(static line => line["parameters"]),
        ];

    [Fact]
    public void A_start_is_told_once_and_the_next_day_knows_the_days_between()
    {
        StartOnMap();
        Assert.Equal(Model.user_id, Assert.Single(Sent("login"))["method"].Value);
        Assert.Contains(
            Sent("select_content"),
            static one => one["content_type"].Value == nameof(PopupAgreementsScreen)
        );
        Assert.False(Assert.Single(Sent("RTAPPLGN")).Has("loginpastdays"));
        Load(ESceneType.WorldMapScene);
        SkipToRest();
        var arrival = Assert.Single(Sent("RTAPPWRD"));
        Assert.Equal((Model.user_id, "1", "1"), (arrival["uid"].Value, arrival["season"].Value, arrival["lv"].Value));

        Now += TimeSpan.FromDays(2);
        Restart();
        // Index 1 is the second start; the first one had no earlier login and so lacks this field.
        Assert.Equal("2", Sent("RTAPPLGN")[1]["loginpastdays"].Value);
    }

    [Fact]
    public void A_purchase_is_told_with_its_source_and_the_rubies_before_it()
    {
        StartOnMap();
        var (product, rubies) = (Statics.Instance.payment.Values.First(), Model.user_attr.cash);
        Zemvora2Analytics.UpdateFrom("/top/coin");
        Zemvora2Analytics.SendChosen(KzmVYQAnalytics.EventName.PCSHPSEL, product);
        // The server pays a ruby between the choice and the purchase. The purchase must still
        // report the rubies from the moment of the choice, which were read above.
        Assert.True(Ask(static done => Server.Instance.ads_reward(done, 2)));
        Zemvora2Analytics.SendBought(KzmVYQAnalytics.EventName.PCSHPBUY, product);

        var bought = Assert.Single(Sent("PCSHPBUY"));
        Assert.Equal(
            ("island/top/coin", rubies, product.id),
            (bought["from"].Value, bought["cash"].AsInt, bought["pid"].AsInt)
        );
        Assert.Equal(
            """{"item_name":"0","virtual_currency_name":"1","value":"1"}""",
            Sent("earn_virtual_currency")[^1].ToString()
        );
    }

    [Fact]
    public void Logs_wait_for_the_client_and_those_of_nobody_are_dropped()
    {
        // At this point no user is known, so this log is dropped. The next one has a user but no
        // client yet: it waits, and is written ahead of the third once Prepare has run.
        Zemvora2Analytics.CreateSocialLog(KzmVYQAnalytics.EventName.SCMSGWKU).SendLog();
        Prefs.SetText(Zemvora2Analytics.USER_ID_KEY, "7");
        Zemvora2Analytics.CreateSocialLog(KzmVYQAnalytics.EventName.SCMSGGHT).SendLog();
        Assert.False(File.Exists(AnalyticsFile.FilePath));

        KzmFcmInit.Prepare();
        Pass(0.1);
        Zemvora2Analytics.CreateSocialLog(KzmVYQAnalytics.EventName.SCMSGRHT).SendLog();
        Assert.Equal(
            ["SCMSGGHT", "SCMSGRHT"],
            File.ReadLines(AnalyticsFile.FilePath).Select(static line => JsonNode.Parse(line)["event"].Value)
        );
    }
}
