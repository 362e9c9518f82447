/*
 * Checks the web pages of the game, both inside its popup and as a browser would fetch them. The
 * constructor starts the game on the map for each test, which also sets up the server in memory
 * that Get asks directly. Tests that open a popup go through OpenedPage, which waits for a known
 * piece of text.
 */
namespace Zemvora2.Tests;

public sealed class PageTests : GameTest
{
    public PageTests() => StartOnMap();

    /// <summary>
    /// The popup opens before its page has loaded, so the text is awaited. It also tells the next
    /// page from the last one when the same popup follows a link.
    /// </summary>
    static PopupWebView OpenedPage(string text)
    {
        var popup = Opened<PopupWebView>();
        Until(() => TextOf(popup).Contains(text));
        return popup;
    }

    [Fact]
    public void A_link_leads_to_the_next_page_and_a_missing_one_is_told()
    {
        GamePages.ShowServicePolicy();
        Press(OpenedPage("서비스 이용약관")._webView.OBJ_page.GetInChildren<Button>()!);
        var popup = OpenedPage("꼭 필요한 것만");

        // The escaped slash would lead from the pages to a table file. The game has to report that
        // as a page that did not load.
        popup._webView.Load(KzmGameService.ApiSpec.ServerUrl + "pages/..%2Ftables%2Fsystems");
        Assert.Contains("PAGE_NOT_LOADED".Locale(), AnswerAlert());
        Rest();
    }

    [Fact]
    public void The_support_page_knows_the_player_and_offers_to_send_nothing()
    {
        GamePages.ShowSupport();
        var popup = OpenedPage("도움말");
        Assert.Equal(Sns.Instance!.userInfo!.userId, popup.GetInChildren<InputField>()!.Text);
        Assert.False(popup.OBJ_abInfo.ActiveSelf);
    }

    [Fact]
    public void A_page_that_offers_to_send_contest_data_does_so_once_a_day()
    {
        // The same page is opened twice on one day. The first time the data is sent, so the second
        // time the offer must be gone.
        foreach (var isOffered in new[] { true, false })
        {
            Popups.Show<PopupWebView>(popup => popup.SetInfo(true, KzmGameService.ApiSpec.ServerUrl + "pages/help"));
            var popup = OpenedPage("도움말");
            Assert.Equal(isOffered, popup.OBJ_abInfo.ActiveSelf);
            if (isOffered)
                Press(popup.BTN_btnSend);
            Press(popup.BTN_btnClose);
            Rest();
        }
    }

    [Fact]
    public async Task A_page_that_opens_in_the_browser_finds_its_looks()
    {
        const string looks = "pages/style.css";
        // The address of the style sheet starts at the root, so it also holds for the store page,
        // which lies in another folder.
        foreach (var page in new[] { "pages/game", "pages/refunds", "pages/help", "pages/news", "store/app?id=acorn" })
            Assert.Contains($"href=\"/{looks}\"", await (await Get(page)).ReadAsStringAsync());
        Assert.Equal("text/css", (await Get(looks)).Headers.ContentType?.MediaType);
    }

    static async Task<HttpContent> Get(string path) =>
        (await Web.InMemory!(new(HttpMethod.Get, KzmGameService.ApiSpec.ServerUrl + path), default)).Content;
}
