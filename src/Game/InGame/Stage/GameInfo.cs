namespace Zemvora2;

/// <summary>The running counters of the played stage, read by the HUD and by everything on the board. Never saved.</summary>
public static partial class GameInfo
{
    // Half the height that a camera shows, and the screens (height to width) from which it grows.
    public const int INGAME_CAMERA_ORTHO_SIZE = 520,
        INGAME_CAMERA_ORTHO_SIZE_9_17 = 620,
        INGAME_CAMERA_ORTHO_SIZE_9_18 = 700;
    public const float RESOLUTION_9_17_RATIO = 1.8f,
        RESOLUTION_9_18_RATIO = 2,
        RESOLUTION_3_4_RATIO = 1.334f,
        RESOLUTION_3_5_RATIO = 1.667f;

    // The measures of the stage's background on those screens.
    public const int INGAME_BG_WIDTH_DEFAULT = 852,
        INGAME_BG_TOP_HEIGHT_DEFAULT = 280,
        INGAME_BG_TOP_HEIGHT_9_18_RATIO = 354,
        INGAME_BG_BOTTOM_HEIGHT_DEFAULT = 211,
        INGAME_BG_BOTTOM_HEIGHT_9_17_RATIO = 240,
        INGAME_BG_BOTTOM_HEIGHT_9_18_RATIO = 310;
    public const float IPHONE_X_RESOLUTION_Y_DELTA = -50;

    public static ref int INDEX_SCORE => ref IntAt(EKey.I_INDEX_SCORE);
    public static ref int INDEX_REMAIN_TURN => ref IntAt(EKey.I_INDEX_REMAIN_TURN);

    /// <summary>Turns left when the mission was completed.</summary>
    public static ref int INDEX_REMAIN_TURN_AT_CLEAR => ref IntAt(EKey.I_INDEX_REMAIN_TURN_At_CLEAR);
    public static ref int INDEX_TOTAL_TURN => ref IntAt(EKey.I_INDEX_TOTAL_TURN);

    /// <summary>Swaps made in the stage.</summary>
    public static ref int INDEX_MOVED => ref IntAt(EKey.I_INDEX_MOVED);

    public static ref int MAIN_MISSION_TOTAL_COUNT => ref IntAt(EKey.I_MAIN_MISSION_TOTAL_COUNT);
    public static ref int MAIN_MISSION_REMAIN_COUNT => ref IntAt(EKey.I_MAIN_MISSION_REMAIN_COUNT);
    public static ref int SUB_MISSION_TOTAL_COUNT_1 => ref IntAt(EKey.I_SUB_MISSION_TOTAL_COUNT_1);
    public static ref int SUB_MISSION_REMAIN_COUNT_1 => ref IntAt(EKey.I_SUB_MISSION_REMAIN_COUNT_1);
    public static ref int SUB_MISSION_TOTAL_COUNT_2 => ref IntAt(EKey.I_SUB_MISSION_TOTAL_COUNT_2);
    public static ref int SUB_MISSION_REMAIN_COUNT_2 => ref IntAt(EKey.I_SUB_MISSION_REMAIN_COUNT_2);
    public static ref int SUB_MISSION_TOTAL_COUNT_3 => ref IntAt(EKey.I_SUB_MISSION_TOTAL_COUNT_3);
    public static ref int SUB_MISSION_REMAIN_COUNT_3 => ref IntAt(EKey.I_SUB_MISSION_REMAIN_COUNT_3);

    /// <summary>Matches of the current turn's chain.</summary>
    public static ref int COMBO_COUNT => ref IntAt(EKey.I_COMBO_COUNT);

    /// <summary>Shots left in the end bonus.</summary>
    public static ref int LAST_BLIV_BUBBLE => ref IntAt(EKey.I_LAST_BLIV_BUBBLE);

    /// <summary>A swap that makes no match stays; for development.</summary>
    public static ref bool TEST_MODE => ref BoolAt(EKey.B_TEST_MODE);

    /// <summary>The colour whose new blocks appear as qep blocks; 0 or less on plain stages.</summary>
    public static ECharacterType QEP_BLOCK_TYPE
    {
        get => (ECharacterType)IntAt(EKey.I_CHANGE_TO_QEP_TYPE);
        set => IntAt(EKey.I_CHANGE_TO_QEP_TYPE) = (int)value;
    }
    public static ECharacterType SUPPORT_BLOCK_TYPE
    {
        get => (ECharacterType)IntAt(EKey.I_SUPPORT_BLOCK_TYPE);
        set => IntAt(EKey.I_SUPPORT_BLOCK_TYPE) = (int)value;
    }

    /// <summary>The angle last given to a turning main effect.</summary>
    public static ref float EFFECT_DEGREE => ref FloatAt(EKey.F_EFFECT_DEGREE);

    // No rule reads these.
    public static ref int INDEX_ORIGINAL_SCORE => ref IntAt(EKey.I_INDEX_ORIGINAL_SCORE);
    public static ref int SCORE_STAR_CNT => ref IntAt(EKey.I_SCORE_STAR_CNT);
    public static ref float INDEX_PREV_STAR_SCORE_BONUS => ref FloatAt(EKey.F_INDEX_PREV_STAR_SCORE_BONUS);
    public static ref float INDEX_COSTUME_SCORE_BONUS => ref FloatAt(EKey.F_INDEX_COSTUME_SCORE_BONUS);
    public static ref int INDEX_SKILL_TURN => ref IntAt(EKey.I_INDEX_SKILL_TURN);
    public static ref int INDEX_CHARACTER_SKILLMAX_TURN => ref IntAt(EKey.I_INDEX_CHARACTER_SKILLMAX_TURN);
    public static ref int INDEX_ADD_TURN_COUNT => ref IntAt(EKey.I_INDEX_ADD_TURN_COUNT);
    public static ref bool AUTO_MODE => ref BoolAt(EKey.B_AUTO_MODE);
    public static ref bool BACK_BUTTON_ENABLE => ref BoolAt(EKey.B_BACK_BUTTON_ENABLE);

    /// <summary>The colours that new blocks take.</summary>
    public static List<ECharacterType> BLOCK_KIND { get; } = [];

    static GameInfo() => App.Resetting += Reset;

    public static bool IsQepEnable() => QEP_BLOCK_TYPE > 0;

    public static void AddScore(int score) => INDEX_SCORE += score;

    public static void ResetScore() => INDEX_SCORE = INDEX_ORIGINAL_SCORE = 0;

    /// <summary>Takes turns away, but never below none.</summary>
    public static void DecreaseRemainTurn(int count) => INDEX_REMAIN_TURN = Math.Max(0, INDEX_REMAIN_TURN - count);

    /// <summary>Switches the developers' modes off and forgets the chain, the swaps and the bonus shots.</summary>
    public static void Clear()
    {
        TEST_MODE = AUTO_MODE = false;
        COMBO_COUNT = INDEX_MOVED = LAST_BLIV_BUBBLE = 0;
    }

    /// <summary>A new stage starts from nothing; its turns and colours are set by whoever selects it, its mission counts by the mission.</summary>
    public static void ResetForStage()
    {
        ResetScore();
        INDEX_ADD_TURN_COUNT = INDEX_SKILL_TURN = 0;
        INDEX_PREV_STAR_SCORE_BONUS = INDEX_COSTUME_SCORE_BONUS = 0;
        INDEX_MOVED = COMBO_COUNT = LAST_BLIV_BUBBLE = 0;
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
