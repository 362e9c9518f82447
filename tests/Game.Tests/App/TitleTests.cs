/*
 * Plays the start of the game against a test server and checks the steps, questions and popups
 * between Start and the two worlds. The helpers that press buttons and wait come from TitleTest,
 * so a test reads as the player's own sequence, and its order matters because later waits count on
 * earlier answers. Failures are made by replacing the web handler or by spoiling files in the data
 * folder.
 */
using System.Net;
using KzmAgeGate.Core;

namespace Zemvora2.Tests;

/// <summary>The way from an empty folder to the two worlds.</summary>
public sealed class TitleTests : TitleTest
{
    [Fact]
    public void A_new_player_comes_to_the_worlds_and_is_asked_nothing_twice()
    {
        Start();
        AgreeAndLogIn();
        DownloadAndTellAge();
        Assert.EndsWith("(16/16)", Steps[^1]);
        Assert.Equal(25, AgeGateManager.Instance.Age);

        // Without this the wait below would end at once on a step left from the first pass.
        ForgetSteps();
        AppManager.GotoTitleScene(isLogout: false);
        Until(() => Steps.Count > 0);
        ComeToTheWorlds();
        Assert.EndsWith("(13/13)", Steps[^1]);

        Start();
        ComeToTheWorlds();
        // 16 and not 13 + 16 = 29, so this also needs Start to begin with an empty list of steps.
        Assert.Equal(16, Steps.Count);

        Title.BTN_btnSpace.Click();
        Title.BTN_btnIsland.Click();
        Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.WorldMapScene);
        Assert.Equal(EWorldType.SPACE, WorldMap.WorldMapSceneMain.WorldType);
    }

    [Fact]
    public void The_terms_can_be_read_before_each_is_agreed_to()
    {
        Start();
        Opened<PopupAuthorizationScreen>().TOG_check.IsOn = true;
        foreach (var (i, title) in new[] { "서비스 이용약관", "개인정보 처리방침" }.Index())
        {
            Press(Opened<PopupAgreementsScreen>().BTN_btnDetail_LIST[i]);
            var page = Opened<PopupWebView>();
            Until(() => TextOf(page).Contains(title));
            Press(page.BTN_btnClose);
        }
        foreach (var agreement in Opened<PopupAgreementsScreen>().TOG_agree_LIST)
        {
            Opened<PopupAgreementsScreen>();
            agreement.IsOn = true;
        }
        LogInAsGuest();
    }

    [Fact]
    public void The_free_space_is_reported_before_a_download_when_the_server_wants_it()
    {
        WriteTable("systems", """[{"key":"expansion_log_enable","value":"1"}]""");
        Start();
        AgreeAndLogIn();
        var question = Opened<PopupExpansionScreen>();
        // Earlier requests are forgotten, so that only one made from the click onwards can end the
        // wait below.
        Network.Asked.Clear();
        question.BTN_btnOk.Click();
        Until(() => Network.Asked.Contains("logs/action"));
        Assert.Null(AgeQuestion);
        Until(static () => AgeQuestion is not null);
    }

    [Fact]
    public void What_goes_wrong_on_the_way_is_told_and_tried_again()
    {
        LoggedErrors.Expect("[KzmFootPrint.FootPrint.Print] ERROR.");
        var (isAway, cuts) = (true, 1);
        var server = Serve();
        List<string> lost = ["/init/v1"];
        // While isAway is true the first operand decides and the lost list stays untouched. Its
        // one path therefore fails later, on the first request after the server is back.
        Web.InMemory = async (request, cancel) =>
        {
            if (isAway || lost.Remove(request.RequestUri!.AbsolutePath))
                throw new HttpRequestException("Nobody answers");
            var answer = await server.Send(request, cancel);
            // The path is tested first, so other requests don't use up the cut. The first popup
            // file finds cuts at 1 and is shortened, the second finds 0 and passes whole.
            if (!request.RequestUri!.AbsolutePath.StartsWith("/cdn/popup", StringComparison.Ordinal) || cuts-- <= 0)
                return answer;
            var whole = await answer.Content.ReadAsByteArrayAsync(cancel);
            // The header still promises the full length while 100 bytes follow, which is how the
            // download can be seen to be incomplete.
            answer.Content = new ByteArrayContent(whole[..100]) { Headers = { ContentLength = whole.Length } };
            return answer;
        };

        Start();
        var noServer = Opened<SimplePopup>();
        isAway = false;
        noServer.BTN_right.Click();
        AgreeAndLogIn();
        AnswerAlert(); // no answer to the login
        Opened<PopupExpansionScreen>().BTN_btnOk.Click();
        var failure = Opened<SimplePopup>(); // half a file
        Assert.Contains("/cdn/popup", failure.TXT_desc.Text);
        Assert.False(failure.OnCloseBackButton());
        failure.BTN_center.Click();
        Until(static () => AgeQuestion is not null);
        Press(AgeQuestion!.IV_BTN_X);
        Until(static () => Popups.HasNoPopup);
        ComeToTheWorlds();

        // Something breaks a file. The question about the age is still open.
        Assets.CloseAll();
        // Three names that share a prefix with the current icon file: the check at the end expects
        // the first two to be gone and icon_set_1 to be kept.
        foreach (var other in (string[])["icon_1", "icon_2_temp", "icon_set_1"])
            File.WriteAllText($"{Device.DataFolder}/{other}", "");
        File.WriteAllText(Statics.Instance.cdn_url.GetCdnDataPath("icon")!, "broken");
        Start();
        LogInAsGuest();
        Answer(static popup => popup.BTN_center);
        Opened<PopupExpansionScreen>().BTN_btnOk.Click();
        // The call is itself the press of the back button, repeated until it is accepted.
        Until(static () => AgeGateManager.Instance.OnBackButton());
        Assert.Equal(
            ["icon_set_1"],
            Directory
                .GetFiles(Device.DataFolder, "icon_*")
                .Select(Path.GetFileName)
                .Except([Path.GetFileName(Statics.Instance.cdn_url.GetCdnDataPath("icon"))])
        ); // no old version
        Until(static () => Popups.HasNoPopup);
        ComeToTheWorlds();
    }
}
