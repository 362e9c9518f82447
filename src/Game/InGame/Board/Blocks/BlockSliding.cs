namespace Zemvora2;

partial class Block
{
    void StopSliding() { }
}
