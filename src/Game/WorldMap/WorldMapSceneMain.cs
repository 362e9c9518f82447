namespace Zemvora2.WorldMap;

/// <summary>The world map: for now a way into the player's stage and back to the title.</summary>
public sealed partial class WorldMapSceneMain : KzmUI
{
    /// <summary>Where the player comes from, and what happened there; whoever leads to the map sets it.</summary>
    public sealed class OpenParam
    {
        public ESceneType PreSceneType { get; init; }
        public EWorldType WorldType { get; init; } = EWorldType.SPACE;
        public int StageId { get; init; } = 1;
        /// <summary>How the stage ended; none when the player comes from elsewhere.</summary>
        public GameResult? GameResult { get; init; }
        /// <summary>Knows which goods of the events the stage has brought.</summary>
        public GameEventItemChangeDetector? GameEventItemChangeDetector { get; init; }
    }

    static OpenParam s_openParam = new();

    public static void SetOpenParam(OpenParam openParam) => s_openParam = openParam;

    public static EWorldType WorldType => s_openParam.WorldType;

    protected override void OnCreate()
    {
        Get<Canvas>()!.Camera = Camera.Main;
        TXT_world.Text = WorldType.ToString();
        TXT_play.Text = $"{s_openParam.StageId}";
        AppControllers.Instance.EnteredLobby();
    }

    protected override void OnStart() => SimpleLoading.Fade(0.2f, 0);
    protected override void OnDestroy() => AppControllers.Instance.LeftLobby();

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_play) InGameScene.Choose(WorldType, s_openParam.StageId);
        KzmSceneManager.Instance.LoadSceneAsync(button == BTN_play ? ESceneType.InGameScene : ESceneType.TitleScene);
    }
}
