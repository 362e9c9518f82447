namespace Zemvora2;

/// <summary>Takes a guest through the title, for the scenes that need a player and that a developer opens directly.</summary>
public static class GuestStart
{
    public static bool IsNeededBy(string scene) =>
        scene is nameof(ESceneType.WorldMapScene) or nameof(ESceneType.FakeGameScene) or nameof(ESceneType.IGMTScene)
        || (scene == nameof(ESceneType.InGameScene) && !DirectPlay.IsOn);

    /// <summary>Ends in that scene, or on the title when an alert stops the start.</summary>
    public static IEnumerator Co_Open(string scene, Sns.Platform platform = Sns.Platform.STANDALONE)
    {
        yield return SceneManager.LoadAsync(nameof(ESceneType.TitleScene));
        while (!Autopilot.AreWorldsOffered)
        {
            var hasNoServer = Autopilot.TopPopup is SimplePopup && Sns.Instance is null;
            if (hasNoServer || !Autopilot.AnswerTitle(platform))
                yield break;
            yield return null;
        }
        if (scene == nameof(ESceneType.WorldMapScene))
            Autopilot.Title!.BTN_btnIsland.Click();
        else if (scene != nameof(ESceneType.TitleScene))
            SceneManager.LoadAsync(scene);
        yield return Wait.For(() => SceneManager.Current.Name == scene);
    }
}
