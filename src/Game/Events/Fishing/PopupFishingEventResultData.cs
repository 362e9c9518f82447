namespace Zemvora2;

/// <summary>What one cast has brought up. The weight is in kilograms, the grade an <see cref="EFishGrade"/>.</summary>
public sealed record PopupFishingEventResultData(int FishId, int Weight, int Grade);
