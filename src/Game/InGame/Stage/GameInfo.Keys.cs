/*
 * Keeps the stage's counters in three flat arrays, indexed directly by the number behind each key.
 * The named properties elsewhere in this class hand out references from the three accessors, so
 * assigning to a property writes straight into its slot. Nothing checks a key's first letter
 * against the accessor used: the same key given to two accessors reaches two unrelated slots.
 */
namespace Zemvora2;

// The store behind the counters: one table for each type of value. What was never written reads as 0 or false.
public static partial class GameInfo
{
    /// <summary>The first letter gives the value's type: integer, float, boolean or enumeration.</summary>
    public enum EKey
    {
        /// <summary>
        /// The position of a key is its array index. Keys may be added or moved freely, but
        /// explicit values that leave gaps would push an index past the arrays' end.
        /// </summary>
        I_INDEX_SCORE,
        I_INDEX_ORIGINAL_SCORE,
        I_SCORE_STAR_CNT,
        F_INDEX_PREV_STAR_SCORE_BONUS,
        F_INDEX_COSTUME_SCORE_BONUS,
        I_INDEX_REMAIN_TURN,
        I_INDEX_REMAIN_TURN_At_CLEAR,
        I_INDEX_SKILL_TURN,
        I_INDEX_SKILL_TURN_2,
        I_INDEX_TOTAL_TURN,
        I_INDEX_MOVED,
        I_INDEX_CHARACTER_SKILLMAX_TURN,
        I_INDEX_CHARACTER_SKILL_COUNT,
        I_INDEX_ADD_TURN_COUNT,
        I_MAIN_MISSION_TOTAL_COUNT,
        I_MAIN_MISSION_REMAIN_COUNT,
        I_SUB_MISSION_TOTAL_COUNT_1,
        I_SUB_MISSION_REMAIN_COUNT_1,
        I_SUB_MISSION_TOTAL_COUNT_2,
        I_SUB_MISSION_REMAIN_COUNT_2,
        I_SUB_MISSION_TOTAL_COUNT_3,
        I_SUB_MISSION_REMAIN_COUNT_3,
        I_COMBO_COUNT,
        I_LAST_BLIV_BUBBLE,
        F_EFFECT_DEGREE,
        B_TEST_MODE,
        B_AUTO_MODE,
        E_S_MODE,
        B_EFFECT_CACHED,
        I_CHANGED_COSTUME_ID,
        B_EQUIP_QEP_ITEM,
        I_CHANGE_TO_QEP_TYPE,
        B_POWERUP_EVENT,
        I_POWERUP_EVENT_RATE,
        I_SUPPORT_BLOCK_TYPE,
        I_SUPPORT_BLOCK_PERCENTAGE,
        B_SUPPORT_BLOCK,
        B_BACK_BUTTON_ENABLE,
        B_AD_REWARD_EQUIP,
        B_FIRST_APP_LAUNCHED,
    }

    /// <summary>
    /// Must stand above the arrays: static initializers run in textual order, so below them it
    /// would still be 0 and they would be empty.
    /// </summary>
    static readonly int _keyCount = Enum.GetValues<EKey>().Length;
    static readonly int[] _ints = new int[_keyCount];
    static readonly float[] _floats = new float[_keyCount];
    static readonly bool[] _bools = new bool[_keyCount];

    /// <summary>
    /// Returns the slot itself, which is what lets a caller write INDEX_SCORE += score.
    /// </summary>
    static ref int IntAt(EKey key) => ref _ints[(int)key];

    static ref float FloatAt(EKey key) => ref _floats[(int)key];

    static ref bool BoolAt(EKey key) => ref _bools[(int)key];
}
