/*
 * Checks which address the game uses for a call when the server hands out a table of detours. The
 * table is written and served first, and init fetches it before the request manager is asked for a
 * URL.
 */
using KzmGameService;
using KzmGameService.Server;

namespace Zemvora2.Tests;

public sealed class DetourTests : GameTest
{
    [Theory]
    [InlineData(EDeploy.SERVICE, EServerMethod.ITEM_USE, "http://127.0.0.1:9/")]
    [InlineData(EDeploy.SERVICE, EServerMethod.STAGE_FAIL, null)] // its first row has no address
    [InlineData(EDeploy.SERVICE, EServerMethod.ITEM, null)]
    [InlineData(EDeploy.STAGE, EServerMethod.ITEM_USE, null)]
    public void The_server_names_detours_and_only_the_players_build_follows_them(
        EDeploy deploy,
        EServerMethod api,
        string? detour
    )
    {
        // Both rows name the stage failure and the first one decides, so its address stays the
        // usual one. The second row matches ITEM_USE only if names are trimmed and compared
        // without regard to case, and ITEM must not match as a part of it.
        WriteTable(
            "server_detour_url",
            """
            [
              {"index": 1, "api_ids": "STAGE_FAIL", "server_url": ""},
              {"index": 2, "api_ids": "stage_fail , item_use", "server_url": "http://127.0.0.1:9/"}
            ]
            """
        );
        Serve();
        Assert.True(Ask(static done => Server.Instance.init(done, null)));

        var requests = ServerRequestManager.Instance;
        requests.Initialize(Statics.Instance, Model, deploy, EMarketKey.a, "device");

        Assert.Equal((detour ?? ApiSpec.ServerUrl) + ApiSpec.PathOf(api), requests.GetURL(api));
    }
}
