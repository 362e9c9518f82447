namespace Zemvora2.InGame.Handlers.Obstacles;

// How many special blocks a box makes.
partial class SlotBoxHandler
{
    /// <summary>With blockCount blocks to choose from, selectNum of them become special in so many cases of a hundred.</summary>
    public sealed record SlotBoxGacha(int blockCount, int selectNum, int probability)
    {
        public enum ESound
        {
            slot_box_win_low = 1,
            slot_box_win_med = 2,
            slot_box_win_big = 3,
        }

        public ESound sound { get; init; } = ESound.slot_box_win_med;
    }

    public sealed class SlotBoxGachaList
    {
        /// <summary>The chances to make one, two and so on; a line for each number of blocks to choose from.</summary>
        static readonly int[][] _chances =
        [
            [100],
            [66, 34],
            [50, 33, 17],
            [40, 30, 20, 10],
            [33, 27, 20, 13, 7],
            [29, 24, 19, 14, 9, 5],
            [25, 21, 18, 14, 11, 7, 4],
            [22, 19, 17, 14, 11, 8, 6, 3],
        ];

        public List<SlotBoxGacha> list { get; } = [new(0, 0, 100), .. _chances.SelectMany(RowsOf)];

        static IEnumerable<SlotBoxGacha> RowsOf(int[] chances) =>
            chances.Select((chance, place) => new SlotBoxGacha(chances.Length, place + 1, chance));

        public List<SlotBoxGacha> GetTargetGachaList(int blockCount) =>
            list.FindAll(row => row.blockCount == blockCount);

        /// <summary>Draws a row. More blocks than the table knows count as its most.</summary>
        public SlotBoxGacha GetSelectedNum(int blockCount)
        {
            var rows = GetTargetGachaList(Math.Min(blockCount, _chances.Length));
            var drawn = Rand.Game.Range(1, 101);
            foreach (var row in rows)
            {
                drawn -= row.probability;
                if (drawn <= 0)
                    return row;
            }
            return rows[^1];
        }
    }
}
