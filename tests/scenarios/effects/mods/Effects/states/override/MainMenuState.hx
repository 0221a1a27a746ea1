// All effects side by side, each on the same picture.
import BloomEffect;
import BuildingEffect;
import ChromaticAberrationEffect;
import ColorSwap;
import DistortBGEffect;
import FuckingTriangleEffect;
import GlitchEffect;
import GrainEffect;
import GreyscaleEffect;
import InvertColorsEffect;
import PulseEffect;
import ScanlineEffect;
import ThreeDEffect;
import TiltshiftEffect;
import VCRDistortionEffect;
import WiggleEffect;
import WiggleEffectType;

final columns = 6;
var moving = [];
var ripple = new FlxRuntimeShader(Paths.getTextFromFile('shaders/ripple.frag'));
var count = 0;

function create() {
    var back = new FlxSprite().makeGraphic(FlxG.width, FlxG.height, 0xFF3A6B7E);
    add(back);

    show('plain', null);
    for (type in [WiggleEffectType.DREAMY, WiggleEffectType.WAVY, WiggleEffectType.HEAT_WAVE_HORIZONTAL,
                  WiggleEffectType.HEAT_WAVE_VERTICAL, WiggleEffectType.FLAG]) {
        var wiggle = new WiggleEffect();
        wiggle.effectType = type;
        wiggle.waveSpeed = 2;
        wiggle.waveFrequency = 12;
        wiggle.waveAmplitude = 0.03;
        move('' + type, wiggle);
    }
    move('Glitch', new GlitchEffect(2, 8, 0.03));
    move('DistortBG', new DistortBGEffect(2, 12, 0.03));
    var pulse = new PulseEffect(1, 4, 0.6);
    pulse.shader.uampmul.value = [1];
    move('Pulse', pulse);
    move('VCRDistortion', new VCRDistortionEffect(0.3, true, true, false));
    move('Grain', new GrainEffect(2, 0.6, true));
    var building = new BuildingEffect();
    building.setAlpha(0.35);
    show('Building', building.shader);
    show('ChromaticAberration', new ChromaticAberrationEffect(0.012).shader);
    show('Tiltshift', new TiltshiftEffect(6, 1).shader);
    show('ThreeD', new ThreeDEffect(Math.PI - 0.4, 0.5, 0.1, -0.7).shader);
    show('FuckingTriangle', new FuckingTriangleEffect(-25, 45).shader);
    show('Bloom', new BloomEffect(0.006, 0.4).shader);
    show('Greyscale', new GreyscaleEffect().shader);
    show('InvertColors', new InvertColorsEffect().shader);
    show('Scanline', new ScanlineEffect(true).shader);
    var swap = new ColorSwap();
    swap.hue = 0.4;
    show('ColorSwap', swap.shader);
    show('of a mod', ripple);
    var toy = new FlxShaderToyRuntimeShader(null, 620, 420);
    moving.push(toy);
    show('ShaderToy', toy);
}

function move(name, effect) {
    moving.push(effect);
    show(name, effect.shader);
}

function show(name:String, shader) {
    if (count == 3 * columns) count++; // the frame rate stands there
    var x = 8 + count % columns * 212, y = 6 + Math.floor(count / columns) * 178;
    var picture = new FlxSprite(x, y, Paths.image('skyharbor_logo'));
    picture.setGraphicSize(204);
    picture.updateHitbox();
    picture.antialiasing = true;
    picture.shader = shader;
    add(picture);
    add(new FlxText(x, y + 142, 204, name, 12)).alignment = 'center';
    count++;
}

function update(elapsed) {
    for (effect in moving) effect.update(elapsed);
    ripple.setFloat('time', moving[0].shader.uTime.value[0]);
}
