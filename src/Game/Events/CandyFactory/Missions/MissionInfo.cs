/*
 * Joins the static mission rows of one candy grade with the player's server record. The rows are
 * read once, at construction, but the record is looked up on each access, so step, progress and
 * reward state follow the server model without a new object.
 */
using ServerStatics;

namespace Zemvora2;

public sealed partial class PopupCandyFactoryMission
{
    /// <summary>The chain of steps for one grade of candy, and how far the player has come in it.</summary>
    public sealed class MissionInfo(CandyFactoryMission.EType kind)
    {
        public CandyFactoryMission.EType type => kind;

        public List<CandyFactoryMission> missionList { get; } =
        [.. Statics.Instance.candy_factory_mission.Values.Where(row => row.type == (int)kind).OrderBy(row => row.step)];

        public MissionItemView? view { get; set; }

        public int maxStep => missionList.Count;
        /// <summary>
        /// Stays on the last step once all are rewarded: with 5 steps and 5 rewarded, Min(6, 5)
        /// gives 5. Rows must be numbered from 1 without gaps, as maxStep is their count.
        /// </summary>
        public int currStep => Math.Min(RewardedStep + 1, maxStep);
        public CandyFactoryMission? currMission => missionList.Find(row => row.step == currStep);
        public bool isCleared => RewardedStep >= maxStep;
        /// <summary>
        /// With 12 candies recorded, step 1 rewarded at 3 and step 2 asking for 5, Progress is 9
        /// and a reward waits. Without a current row the comparison is false.
        /// </summary>
        public bool isNeedReward => !isCleared && Progress >= currMission?.count;

        /// <summary>The candies that earlier steps have not used.</summary>
        public int Progress =>
            (Record?.count.ToInt() ?? 0) - missionList.Where(row => row.step <= RewardedStep).Sum(row => row.count);

        int RewardedStep => Record?.step.ToInt() ?? 0;

        ServerDatas.UserCandyMission? Record =>
            ServerModel.Instance.user_candy_mission_set.GetValueOrDefault($"{(int)kind}");

        /// <summary>From the lowest grade.</summary>
        public static IEnumerable<MissionInfo> All() =>
            Enum.GetValues<CandyFactoryMission.EType>()
                .Where(static type => type != CandyFactoryMission.EType.NONE)
                .Select(static type => new MissionInfo(type));
    }
}
