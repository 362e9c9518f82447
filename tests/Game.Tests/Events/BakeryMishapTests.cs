/*
 * Runs four bakery actions through every kind of mishap and checks that goods are neither lost nor
 * given twice. A deed pairs a server call with the steps that lead to its last button and the
 * change expected in the books. The base class plays the mishap, while this class supplies the
 * books, the fetch from the server and the check of the screen. A further test covers an oven that
 * the server has filled without the client knowing.
 */
using KZMGameEventMachine;
using ServerDatas;
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

public sealed class BakeryMishapTests : SideGameMishapTest
{
    const int Cookie = 1;

    /// <summary>The books: rubies, whether the stock has grown or shrunk, filled ovens, desserts.</summary>
    static readonly Dictionary<string, Deed> _deeds = new()
    {
        ["buy"] = new("bakery/material/buy", static () => Confirm(Kitchen.BTN_BuyMaterial), [-10, 1, 0, 0]),
        ["bake"] = new("bakery/cook/start", ChooseRecipe, [0, -1, 1, 0]),
        ["hurry"] = new(
            "bakery/cook/complete",
            static () => Confirm(Kitchen._ovens[1].BTN_FinishCookingNow),
            [-1, 0, -1, 1]
        ),
        ["take out"] = new("bakery/cook/complete", static () => Kitchen._ovens[0].BTN_GetDessert, [0, 0, -1, 1]),
    };

    /// <summary>
    /// Crosses each deed with each mishap, so a new entry in either is covered without further
    /// work.
    /// </summary>
    public static MatrixTheoryData<string, Mishap> Cases => new(_deeds.Keys, Enum.GetValues<Mishap>());

    static GameEventMachine_BAKERY Bakery => GameEventMachine_BAKERY.Current!;
    static PopupBakeryEventMain Kitchen => Opened<PopupBakeryEventMain>();
    static int[] Stock => [.. Enumerable.Range((int)EEventGoodType.EGG, 5).Select(Bakery.GetMaterialCount)];

    protected override long[] Books =>
        [
            Me.Instance.GetMoney(EItemType.RUBY),
            Stock.Sum(),
            Model.bakery_oven_list.Count(static oven => oven.State != BakeryOven.EState.Idle),
            Model.bakery_info.complete_count.ToInt(),
        ];

    [Theory, MemberData(nameof(Cases))]
    public void A_mishap_leaves_the_goods_right_and_the_kitchen_usable(string deed, Mishap mishap)
    {
        OpenBusyKitchen();
        Suffer(mishap, _deeds[deed]);
    }

    [Fact]
    public void Another_recipe_for_an_oven_that_is_secretly_full_leads_back_to_the_kitchen()
    {
        OpenBusyKitchen();
        var bake = ChooseRecipe();
        // The server starts the baking, but its answer is lost, so the client still takes the oven
        // for empty.
        Network.LoseAnswerOnce("bakery/cook/start");
        Assert.False(Ask(static done => Bakery.TryCook(2, Cookie, done)));
        SkipTo<PopupBakeryEventOven>();

        Press(bake);

        Assert.True(Kitchen._ovens[2].BTN_FinishCookingNow.IsActiveAndEnabled);
        // The order that the server already had stands, and the later press doesn't replace it.
        Assert.Equal(Cookie, Bakery.GetOven(2)!.CookId);
        CheckScreen();
    }

    protected override void Fetch(Callback done) => Server.Instance.bakery(done);

    /// <summary>What a basket holds is drawn.</summary>
    protected override long[] ChangeSince(long[] before)
    {
        var change = base.ChangeSince(before);
        // Only the direction is kept, as the amount can't be foretold: a gain of 7 becomes 1, a
        // loss of 4 becomes -1.
        change[1] = Math.Sign(change[1]);
        return change;
    }

    protected override void CheckScreen()
    {
        // A result or a delivery may still cover the kitchen and has to be confirmed before the
        // labels are compared.
        if (TopPopup is PopupBakeryEventResult or PopupBakeryPurchase)
            Press("BTN_Ok");
        Pass(1);
        // Once the contest is over or another popup is on top, there is no kitchen to compare.
        if (TopPopup is not PopupBakeryEventMain kitchen || !Bakery.IsContestPeriod)
            return;
        Assert.Equal(Stock, kitchen.TXT_Material_LIST.Select(static label => label.Text.ToInt()));
        Assert.Equal(
            Model.bakery_oven_list.Select(static oven => oven.State == BakeryOven.EState.Idle),
            kitchen._ovens.Select(static slot => slot.BTN_TryCook.IsActiveAndEnabled)
        );
    }

    /// <summary>The first oven is done, the second bakes, the third is empty, and the free basket is taken.</summary>
    void OpenBusyKitchen()
    {
        StartOnMap(events: [EGameEventId.BAKERY]);
        // The order matters: four minutes finish the first cookie, and the second starts only
        // afterwards, so it still bakes. The free basket is used up here, so the deed "buy" has to
        // cost 10 rubies.
        Assert.True(Ask(static done => Bakery.TryCook(0, Cookie, done)));
        Now += TimeSpan.FromMinutes(4);
        Assert.True(Ask(static done => Bakery.TryCook(1, Cookie, done)));
        Assert.True(Ask(Bakery.TryBuyMaterials));
        Press(SceneManager.FindFirst<WorldMapBanner_BAKERY>()!.BTN_Button);
        Pass(1);
        SkipTo<PopupBakeryEventMain>();
    }

    static Button ChooseRecipe()
    {
        Press(Kitchen._ovens[2].BTN_TryCook);
        return Opened<PopupBakeryEventOven>().BTN_TryCook;
    }
}
