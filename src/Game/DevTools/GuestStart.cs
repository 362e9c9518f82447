using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>Lets a guest in without the title, for scenes that a developer opens directly.</summary>
public static class GuestStart
{
    public static IEnumerator Co_Start()
    {
        UserConfig.Instance.Init();
        Statics.Instance.Restore();
        GalleryScene.OpenContent();
        AndroidBackKeyManager.Instance.Init();
        CorvialtaNativeExtension.Instance.Initialize();
        Sns.SetPlatform(Sns.Platform.STANDALONE);
        Sns.Instance!.Login(static _ => { });
        RewardManager.Instance.Init();
        AppControllers.Instance.Register(new GameEventPopupController());
        yield return Ask(static done => Server.Instance.init(done, Statics.Instance.GetVersions()));
        ServerModel.Instance.TimeSimulator.Start();
        MapDataManager.Instance.PathOf = MapDataManager.PathOfBuilt;
        MapDataManager.Instance.Initialize();
        StageManager.Instance.Init();
        AppFriendManager.Instance.Init();
        yield return Ask(static done =>
            Server.Instance.batch(
                done,
                [
                    Server.Instance.stageExt_info(null, ["1", "2"], isBatch: true),
                    Server.Instance.userflag(null, isBatch: true),
                    Server.Instance.contest(
                        null,
                        [.. Statics.Instance.contest.Keys.Select(kind => $"{kind}")],
                        isBatch: true
                    ),
                ]
            )
        );
        foreach (var world in (EWorldType[])[EWorldType.ISLAND, EWorldType.SPACE])
            yield return StageManager.Instance.GetSeason(world).UpdateFromServer();
        ServerModel.Instance.ResetHeartSimulator();
    }

    static Reply Ask(Action<Action<bool>> call)
    {
        var reply = new Reply();
        call(reply.Take);
        return reply;
    }
}
