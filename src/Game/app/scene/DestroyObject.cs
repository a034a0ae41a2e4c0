namespace Quorvex.Game;

/// <summary>Takes its object away after some seconds.</summary>
public sealed class DestroyObject : Component
{
    [Slot] private float lifeTime;

    protected override void OnStart() => Node.DestroyAfter(lifeTime);
}
