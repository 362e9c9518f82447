namespace Zemvora2;

/// <summary>The running counters of the played stage, read by the HUD and by everything on the board. Never saved.</summary>
public static class GameInfo
{
    // Half the height that a camera shows, and the screens (height to width) from which it grows.
    public const float INGAME_CAMERA_ORTHO_SIZE = 520,
        INGAME_CAMERA_ORTHO_SIZE_9_17 = 620,
        INGAME_CAMERA_ORTHO_SIZE_9_18 = 700;
    public const float RESOLUTION_9_17_RATIO = 1.8f,
        RESOLUTION_9_18_RATIO = 2;

    public static int INDEX_SCORE { get; set; }
    public static int INDEX_REMAIN_TURN { get; set; }

    /// <summary>Turns left when the mission was completed.</summary>
    public static int INDEX_REMAIN_TURN_AT_CLEAR { get; set; }
    public static int INDEX_TOTAL_TURN { get; set; }

    /// <summary>Swaps made in the stage.</summary>
    public static int INDEX_MOVED { get; set; }

    public static int MAIN_MISSION_TOTAL_COUNT { get; set; }
    public static int MAIN_MISSION_REMAIN_COUNT { get; set; }
    public static int SUB_MISSION_TOTAL_COUNT_1 { get; set; }
    public static int SUB_MISSION_REMAIN_COUNT_1 { get; set; }
    public static int SUB_MISSION_TOTAL_COUNT_2 { get; set; }
    public static int SUB_MISSION_REMAIN_COUNT_2 { get; set; }
    public static int SUB_MISSION_TOTAL_COUNT_3 { get; set; }
    public static int SUB_MISSION_REMAIN_COUNT_3 { get; set; }

    /// <summary>Matches of the current turn's chain.</summary>
    public static int COMBO_COUNT { get; set; }

    /// <summary>Shots left in the end bonus.</summary>
    public static int LAST_BLIV_BUBBLE { get; set; }

    /// <summary>A swap that makes no match stays; for development.</summary>
    public static bool TEST_MODE { get; set; }

    /// <summary>The colour whose new blocks appear as qep blocks; 0 or less on plain stages.</summary>
    public static ECharacterType QEP_BLOCK_TYPE { get; set; } = ECharacterType.NONE;
    public static ECharacterType SUPPORT_BLOCK_TYPE { get; set; }

    /// <summary>The colours that new blocks take.</summary>
    public static List<ECharacterType> BLOCK_KIND { get; } = [];

    static GameInfo() => App.Resetting += Reset;

    public static bool IsQepEnable() => QEP_BLOCK_TYPE > 0;

    public static void AddScore(int score) => INDEX_SCORE += score;

    /// <summary>Takes turns away, but never below none.</summary>
    public static void DecreaseRemainTurn(int count) => INDEX_REMAIN_TURN = Math.Max(0, INDEX_REMAIN_TURN - count);

    /// <summary>A new stage starts from nothing; its turns and colours are set by whoever selects it, its mission counts by the mission.</summary>
    public static void ResetForStage()
    {
        INDEX_SCORE = INDEX_MOVED = COMBO_COUNT = LAST_BLIV_BUBBLE = 0;
        INDEX_REMAIN_TURN_AT_CLEAR = 0;
        MAIN_MISSION_TOTAL_COUNT = MAIN_MISSION_REMAIN_COUNT = 0;
    }

    static void Reset()
    {
        ResetForStage();
        INDEX_REMAIN_TURN = INDEX_TOTAL_TURN = 0;
        SUB_MISSION_TOTAL_COUNT_1 = SUB_MISSION_TOTAL_COUNT_2 = SUB_MISSION_TOTAL_COUNT_3 = 0;
        SUB_MISSION_REMAIN_COUNT_1 = SUB_MISSION_REMAIN_COUNT_2 = SUB_MISSION_REMAIN_COUNT_3 = 0;
        TEST_MODE = false;
        QEP_BLOCK_TYPE = ECharacterType.NONE;
        SUPPORT_BLOCK_TYPE = default;
        BLOCK_KIND.Clear();
    }
}
