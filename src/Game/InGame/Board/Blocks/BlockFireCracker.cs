/*
 * Behaves as a plain Block whose traits let it slide and shuffle but not match.
 */
namespace Zemvora2;

public sealed class BlockFireCracker : Block;
