/*
 * Checks that a candy factory deed struck by a mishap books its goods right and leaves the factory
 * usable. The table of deeds pairs a preparation, which asks the server directly, with the way
 * through the screens to the deciding button and the change expected in Books. A test opens the
 * factory on that preparation and hands the deed to Suffer of the base class, for which the
 * overrides supply goods, exits and a screen check. The preparations build on one another, from
 * Make through Keep and FillBox to FinishBox.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;

namespace Zemvora2.Tests;

public sealed class CandyFactoryMishapTests : SideGameMishapTest
{
    /// <summary>Two batches without a match, one change apart, and their score.</summary>
    const string Mixed = "11,21,31,41,11",
        Changed = "11,21,31,41,21";
    const int MixedScore = 50;

    /// <summary>The books: rubies, coins, juice, changes and repacks, candies in the box.</summary>
    static readonly Dictionary<string, (Action Prepare, Deed Deed)> _deeds = new()
    {
        ["make"] = (static () => { }, new("candyfactory/candy/make", static () => Main.BTN_make, [0, 0, -3, 0, 0])),
        ["change"] = (SpendFreeChange, new("candyfactory/candy/remake", ChooseCandy, [-2, 0, 0, 1, 0])),
        ["keep"] = (Make, new("candyfactory/box/add", static () => OpenTray().BTN_ok, [0, 0, 0, 0, 5])),
        ["repack"] = (
            SpendFreeRepack,
            new("candyfactory/box/repack", static () => Confirm(OpenBox().BTN_repack), [-3, 0, 0, 1, 0])
        ),
        ["finish"] = (FillBox, new("candyfactory/box/finish", static () => OpenBox().BTN_ok, [0, 0, 0, 0, -25])),
        ["clean"] = (FinishBox, new("candyfactory/clean", static () => Confirm(Main.BTN_make), [-10, 0, 0, 0, 0])),
        ["mission"] = (Keep, new("candyfactory/mission/set", OpenMissions, [0, 300, 0, 0, 0], OutlastsPlay: true)),
    };

    public static MatrixTheoryData<string, Mishap> Cases => new(_deeds.Keys, Enum.GetValues<Mishap>());

    static PopupCandyFactoryMain Main => Opened<PopupCandyFactoryMain>();

    /// <summary>
    /// The order must match the five numbers of a deed, which carry no names: [0, 0, -3, 0, 0] for
    /// a make means three juice less and nothing else. Changes and repacks can share a place
    /// because no deed raises both.
    /// </summary>
    protected override long[] Books =>
        [
            Me.Instance.GetMoney(EItemType.RUBY),
            Me.Instance.GetMoney(EItemType.COIN),
            Current!.JuiceCount,
            Factory.candy_make_cnt.ToInt() + Factory.box_repack_cnt.ToInt(),
            BoxCount,
        ];

    [Theory, MemberData(nameof(Cases))]
    public void A_mishap_leaves_the_goods_right_and_the_factory_usable(string deed, Mishap mishap)
    {
        OpenFactory(_deeds[deed].Prepare);
        Suffer(mishap, _deeds[deed].Deed);
    }

    [Theory]
    [InlineData("change")]
    [InlineData("repack")]
    [InlineData("clean")]
    public void Who_has_too_few_rubies_is_offered_the_shop(string deed)
    {
        OpenFactory(_deeds[deed].Prepare);
        Model.user_attr.cash = 1;
        // The preparation for a change has itself sent a remake, so calls up to here are left out
        // of the check below.
        var asked = Network.Asked.Count;

        // The approach for a change goes on to the choice of a candy, which a player without
        // rubies must not reach, so here the change button itself is the one to press.
        Press(deed == "change" ? OpenTray().BTN_changeCandy : _deeds[deed].Deed.Approach());
        Pass(1);

        Assert.Contains("POPUP_LACK_RUBY_GO_SHOP".Locale(), AnswerAlert());
        Opened<PopupCashShop>();
        Assert.DoesNotContain(_deeds[deed].Deed.Call, Network.Asked.Skip(asked));
    }

    protected override void Fetch(Callback done) => Server.Instance.candyfactory(done);

    protected override Button? WayOut(KzmPopupManager.KzmPopup popup) =>
        popup switch
        {
            PopupCandyFactoryMake tray => tray.BTN_ok,
            PopupCandyFactoryBox box => box.BTN_ok,
            _ => null,
        };

    /// <summary>
    /// With another popup on top there is nothing to compare, and the check passes.
    /// </summary>
    protected override void CheckScreen()
    {
        if (TopPopup is PopupCandyFactoryMain main)
            Assert.Equal(($"{Current!.JuiceCount}", $"{BoxCount}/25"), (main.TXT_juice.Text, main.TXT_candyBox.Text));
    }

    /// <summary>For a player who has read both lessons.</summary>
    void OpenFactory(Action prepare)
    {
        StartOnMap(events: [EGameEventId.CANDY_FACTORY]);
        Current!.LocalCacheComponent.Set("MAKE", true);
        Current.LocalCacheComponent.Set("PACK", true);
        // Runs after the start, since it needs a server and a current event, and before the
        // banner, so that the factory opens on the prepared state.
        prepare();
        Press(SceneManager.FindFirst<WorldMapBanner_CANDY_FACTORY>()!.BTN_Banner);
        Opened<PopupCandyFactoryMain>();
    }

    static void Make()
    {
        var type =
            Current!.JuiceCount > 0 ? PopupCandyFactoryMake.EMakeType.JUICE : PopupCandyFactoryMake.EMakeType.RUBY;
        Assert.True(Ask(done => Server.Instance.candyfactory_candy_make(done, (int)type, Mixed)));
    }

    static void Keep()
    {
        Make();
        Assert.True(Ask(static done => Server.Instance.candyfactory_box_add(done, MixedScore, Mixed)));
    }

    /// <summary>
    /// Uses up the change that costs nothing, so that the deed's own change is the one for 2
    /// rubies.
    /// </summary>
    static void SpendFreeChange()
    {
        Make();
        Assert.True(Ask(static done => Server.Instance.candyfactory_candy_remake(done, 0, Changed)));
    }

    static void FillBox()
    {
        // Five candies a round make five rounds for a box of 25; Make turns to rubies once the
        // juice is gone.
        while (BoxCount < CandyBoard.TOTAL_COUNT)
            Keep();
    }

    static void SpendFreeRepack()
    {
        FillBox();
        Assert.True(Ask(static done => Server.Instance.candyfactory_box_repack(done, 0, Factory.box)));
    }

    static void FinishBox()
    {
        FillBox();
        // The sum of the candies counts once and once more for each line, so 15 lines multiply it
        // by 16.
        var lines = PopupCandyFactoryBox.Find3Match(Factory.box).Count;
        var score = GetScoreForServer(GetCandyScoreSum(Factory.box) * (lines + 1));
        Assert.True(Ask(done => Server.Instance.candyfactory_box_finish(done, score)));
    }

    static PopupCandyFactoryMake OpenTray()
    {
        // The same button leads to the tray, the full box or the offer to clean, depending on the
        // state that the preparation has left.
        Press(Main.BTN_make);
        return Opened<PopupCandyFactoryMake>();
    }

    static Button ChooseCandy()
    {
        var tray = OpenTray();
        Press(tray.BTN_changeCandy);
        return tray.BTN_candy[0];
    }

    static PopupCandyFactoryBox OpenBox()
    {
        Press(Main.BTN_make);
        var box = Opened<PopupCandyFactoryBox>();
        // The box counts its lines first, and its buttons are of use after that.
        Until(() => !box.IsBusy);
        return box;
    }

    static Button OpenMissions()
    {
        Press(Main.BTN_mission);
        return Opened<PopupCandyFactoryMission>().CLS_MissionItemView[0].BTN_reward;
    }
}
