/*
 * Checks that a used item is deducted at once and charged a single time, with the server stopped
 * and started between reports. What is left is the server's count less the uses that ItemUses
 * holds as unconfirmed.
 */
namespace Zemvora2.Tests;

public sealed class ItemUseTests : IDisposable
{
    const EItemSubType Item = EItemSubType.ACTIVE_CIRCLE_BLIV;

    readonly Online _online = new();

    public void Dispose() => _online.Dispose();

    [Fact]
    public void Each_use_is_charged_once_however_the_network_behaves()
    {
        _online.WriteTable("error_msgs", """[{"code":-9999,"msg":"E_LOCAL_TIMEOUT","type":3}]""");
        _online.StartServer();
        Online.LogIn();
        var (uses, answers) = (new ItemUses(), 0);
        int Left() => ServerModel.Instance.GetItemCount(Item) - uses.Unconfirmed(Item);
        Assert.Equal(3, Left());

        _online.StopServer();
        uses.Report(Item, () => answers++);
        Assert.Equal(2, Left()); // at once, or it could be used again while the request is on its way
        uses.Report(Item, () => answers++);
        Online.Until(() => answers == 2);
        // Both reports failed, so 3 - 2 = 1 is left and two uses are stored for later.
        Assert.Equal((1, 2), (Left(), InGameSyncHelper.Instance.LoadActiveItemInfo()!.Count));

        _online.StartServer();
        uses.Report(Item, () => answers++);
        Online.Until(() => answers == 3);
        // The third report also settles the two stored ones, which takes the server's count from 3
        // to 0.
        Assert.Equal((0, 0), (ServerModel.Instance.GetItemCount(Item), uses.Unconfirmed(Item)));
        Assert.Equal(0, InGameSyncHelper.Instance.LoadActiveItemInfo()?.Count ?? 0);
    }
}
