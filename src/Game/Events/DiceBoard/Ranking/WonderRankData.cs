namespace Zemvora2;

/// <summary>A member of the group, and what that rank would bring.</summary>
public sealed record WonderRankData(GameEventGroupComponent.MemberData MemberData, ItemIdsData[]? Rewards);
