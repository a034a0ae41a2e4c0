namespace Quorvex.Game;

/// <summary>Shakes the camera, too.</summary>
public sealed class KSCameraShakeEffectAgent : KSPlayEffectAgent
{
    public override void Play(Component? owner, Vector3 pos)
    {
        base.Play(owner, pos);
        BattleSceneView.Instance?.CameraShake();
    }
}
