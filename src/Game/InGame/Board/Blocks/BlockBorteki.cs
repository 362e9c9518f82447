/*
 * One hit breaks it, because BlockFragile.SetData sets its condition value to 1.
 */
namespace Zemvora2;

public sealed class BlockBorteki : BlockFragile;
