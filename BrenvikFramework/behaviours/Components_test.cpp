/*
 * Puts scene components on objects in a small world, sets their fields as a scene would, runs some
 * frames and compares the outcome with numbers worked out by hand. The fixture supplies a window,
 * a camera object and two plain objects, one of them at (3, 4), so that distances and directions
 * come out as 5, 0.6 and 0.8. Several tests put one component after another on the same object;
 * those that would fight over its position are switched off before the next is tried. Missing
 * references, physics, sound and the app's start are covered in the same way.
 */
#include "BrenvikFramework/PoolSystem.h"
#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/behaviours/Followers.h"
#include "BrenvikFramework/behaviours/PhysicsEvents.h"
#include "BrenvikFramework/behaviours/SceneContent.h"
#include "BrenvikFramework/behaviours/ScreenFitters.h"
#include "BrenvikFramework/effects/CameraDrawTexture.h"
#include "BrenvikFramework/effects/Effects.h"
#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "BrenvikFramework/input/InputAids.h"
#include "BrenvikFramework/input/JoystickMobile.h"
#include "BrenvikFramework/network/AppCounters.h"
#include "engine/app/App.h"
#include "engine/core/Templates.h"
#include "engine/draw/Screen.h"
#include "engine/physics3d/RigidBody3D.h"
#include "foundation/TestStore.h"

// Runs components that scenes attach and set, each for a moment.

namespace {

constexpr Vec3 FORWARD{0, 0, 1};

// The three objects are made by member initialisers, before the constructor's body places them.
// The window is half as wide as it is high, which the test of sizes relies on.
class ComponentsTest : public WorldTest {
 protected:
  ComponentsTest() {
    Screen::Get().SetWindow({500, 1000}, {500, 1000}, 160);
    eye.Add<Camera>();
    eye.SetPosition({0, 0, -10});
    other.SetPosition({3, 4});
  }

  SceneObject& eye = AddObject("eye");
  SceneObject &object = AddObject(), &other = AddObject("other");
};

// Counts its calls, so that a test can bind an event to a component's method and see how often it
// was raised.
struct Bell : Component {
  int rings = 0;
  void Ring() { ++rings; }
};

}  // namespace

TEST_F(ComponentsTest, PlacesFollowAndKeepTheirLimits) {
  // The target is 5 away, and (2.4, 3.2) is four fifths of that way: the follower stops at a
  // distance of 1.
  auto& link = object.Add<SeguiCatena>();
  link.target = other;
  Frame();
  EXPECT_EQ(object.Position(), Vec3(2.4f, 3.2f));
  // Left enabled, it would go on pulling the object while the next component places it.
  link.SetEnabled(false);

  auto& copy = object.Add<CopiaAttributi>();
  copy.target = other;
  // The offset is added along the world's axes, giving 3 + 1 = 4 for x, although the target is
  // turned by 90 degrees and three times as large.
  copy.offsetPosizione = {1, 0};
  other.SetLocalScale(3);
  other.SetLocalAngle(90);
  // Position and rotation are taken over at once, but the scale approaches its goal: this frame
  // covers half of the way from 1 to 3.
  copy.velocitaLerpScala = 5;
  Frame();
  EXPECT_EQ(object.Position(), Vec3(4, 4));
  EXPECT_EQ(object.LocalScale(), Vec3(2, 2, 2));
  EXPECT_NEAR(object.Rotation().Euler().z, 90, 1e-3f);
  copy.SetEnabled(false);

  auto& pinned = object.Add<ModificaAsse>();
  pinned.bloccaX = true;
  object.Add<BloccaRotazione>();
  Frame();
  // Both components now have to undo a change. x goes back to 4 and the angle to 90, while y isn't
  // locked and keeps its 9.
  object.SetPosition({9, 9});
  object.SetLocalAngle(10);
  Frame();
  EXPECT_EQ(object.Position(), Vec3(4, 9));
  EXPECT_NEAR(object.Rotation().Euler().z, 90, 1e-3f);
  pinned.SetEnabled(false);

  auto& limits = object.Add<LimitaPosizione>();
  // The limits contradict each other on purpose. x is 4 here: the maximum asks for 1, then the
  // minimum lifts it to 2. For y the maximum turns 9 into 5.
  limits.x = {.massimo = 1, .minimo = 2};
  limits.y = {.massimo = 5};
  Frame();
  EXPECT_EQ(object.Position(), Vec3(2, 5)) << "the minimum wins";
}

TEST_F(ComponentsTest, ThingsLookWhereTheyShouldWithTheirHeadsUp) {
  auto& look = object.Add<LookAt>();
  Frame();
  EXPECT_EQ(object.Rotation(), Quaternion()) << "there is a camera, but nobody asked for it";
  // The direction to the target is (0.6, 0.8). By default the z axis points the opposite way, so
  // its x is -0.6, and invertiAsse turns it towards the target.
  look.target = other;
  Frame();
  EXPECT_NEAR((object.Rotation() * FORWARD).x, -0.6f, 1e-4f) << "away from it";
  look.invertiAsse = true;
  Frame();
  EXPECT_NEAR((object.Rotation() * FORWARD).x, 0.6f, 1e-4f);
  EXPECT_NEAR((object.Rotation() * Vec3{1, 0, 0}).y, 0, 1e-4f) << "not rolled";
  // Now it is the object's x axis, not its z axis, that shows the 0.6 of the direction.
  look.asseLocalUp = Asse::X;
  Frame();
  EXPECT_NEAR((object.Rotation() * Vec3{1, 0, 0}).x, 0.6f, 1e-4f);

  auto& camera = AddObject().Add<LookAt>();
  // No target is set by hand; the component must fill it in with the object that carries the
  // camera.
  camera.guardaCamera = true;
  Frame();
  EXPECT_EQ(camera.target, &eye);
}

TEST_F(ComponentsTest, RopesWaveUntilTheyAreTaut) {
  auto& rope = object.Add<Corda>();
  rope.lineRenderer = object.Add<Line>();
  rope.puntoIniziale = AddObject();
  rope.puntoFinale = other;
  rope.direzioneCordaTransform = AddObject();
  // The rope runs along the direction (3, 4), and |4x - 3y| / 5 is a point's distance from that
  // line. The largest distance tells how far the rope swings out.
  auto farthest = [&] {
    float most = 0;
    for (Vec3 point : rope.lineRenderer->points) most = std::max(most, std::abs(point.x * 4 - point.y * 3) / 5);
    return most;
  };
  Frame();
  EXPECT_EQ(rope.lineRenderer->points.size(), 30u);
  EXPECT_NEAR(farthest(), 0, 1e-4f);
  EXPECT_NEAR((rope.direzioneCordaTransform->Rotation() * FORWARD).x, 0.6f, 1e-4f);
  EXPECT_NEAR((rope.direzioneCordaTransform->Rotation() * Vec3{1, 0, 0}).y, 0, 1e-4f) << "not rolled";
  // The end moves along the same line to a distance of 1, so the measure above still holds. The
  // slack rope now waves by about 0.8; its points need not fall exactly on a crest, hence the
  // tolerance.
  other.SetPosition({0.6f, 0.8f});
  Frame();
  EXPECT_NEAR(farthest(), 0.8f, 0.02f);
}

TEST_F(ComponentsTest, ShadowsLieWhereTheirThingsStand) {
  auto& shadow = object.Add<OmbraDeformabile>();
  shadow.target = other;
  shadow.ombra = object.AddChild("Ombra");
  shadow.coordinataY = -1;
  shadow.scalaInBaseAdAltezza = OmbraDeformabile::ImpostazioniScala();
  // The shadow takes x from its target but stays at its own height of -1, whatever the target's y.
  // With the target 3.5 above it, the default settings shrink it to 0.75.
  other.SetPosition({3, 2.5f});
  Frame();
  EXPECT_EQ(object.Position(), Vec3(3, -1));
  EXPECT_FLOAT_EQ(shadow.ombra->LocalScale().x, 0.75f);

  auto& line = other.Add<Line>();
  line.points = {{1, 2}, {3, 4}};
  SceneObject& edge = AddObject();
  auto& copy = edge.Add<OmbraLineRenderer>();
  copy.target = line;
  copy.offset = {1, 0};
  copy.overrideY = 0;
  copy.spessoreBordo = 2;
  // The line is added after the component that fills it, which therefore has to find it later than
  // at its own creation. The offset moves x from 1 and 3 to 2 and 4, and overrideY replaces both
  // heights by 0.
  edge.Add<Line>();
  Frame();
  EXPECT_THAT(edge.Get<Line>()->points, testing::ElementsAre(Vec3(2, 0), Vec3(4, 0)));
  EXPECT_EQ(edge.Get<Line>()->thickness, 2);
}

TEST_F(ComponentsTest, SizesComeFromViewsHeightsAndDistances) {
  SceneObject& quad = eye.AddChild("quad");
  quad.Add<AspectRatioScala>();
  Frame();
  // The width is the height times the window's aspect ratio: 5 * 500 / 1000 = 2.5.
  EXPECT_EQ(quad.LocalScale(), Vec3(2.5f, 5, 5));
  eye.Get<Camera>()->isPerspective = true;
  // The tangent of half of 90 degrees is 1, so the height equals the distance from the camera.
  eye.Get<Camera>()->fieldOfView = 90;
  Frame();
  EXPECT_FLOAT_EQ(quad.LocalScale().y, 0.301f) << "as far away as high";

  object.Add<ScalaInBaseAdAltezza>();
  object.SetPosition({0, 5});
  Frame();
  EXPECT_FLOAT_EQ(object.LocalScale().x, 1.5f);

  auto& band = AddObject().Add<Sprite>();
  band.size = {1, 2};
  auto& stretcher = band.Object().Add<SpriteStretcher>();
  stretcher.vincoloA = AddObject();
  stretcher.vincoloB = other;
  stretcher.offset = 1;
  Frame();
  // The stretcher changes the width and leaves the height of 2 as it was.
  EXPECT_EQ(band.size, (Vec2{4, 2}));

  auto& ruler = AddObject().Add<Righello>();
  ruler.uno = AddObject();
  ruler.due = other;
  // The text is worked out on demand, with no frame run in between: the distance from (0, 0) to
  // (3, 4), with two decimals.
  EXPECT_EQ(ruler.TestoMisura(), "5.00");
}

TEST_F(ComponentsTest, SpritesChangeTogetherOrInTurn) {
  auto& first = object.Add<Sprite>();
  auto& second = object.AddChild("child").Add<Sprite>();
  first.color = Hex(0xFF0000, 0.5f);
  auto& group = object.Add<SpriteGroup>();
  // The opacity alone changes here and the sprites keep their own colours. SetColore below
  // replaces the opacity too, and the group's alfa follows it.
  group.SetAlfa(0.8f);
  EXPECT_EQ(first.color, Hex(0xFF0000, 0.8f));
  EXPECT_EQ(second.color.a, 0.8f);
  EXPECT_EQ(group.alfa, 0.8f);
  group.SetColore(Hex(0x00FF00, 0.2f));
  EXPECT_EQ(second.color, Hex(0x00FF00, 0.2f));
  EXPECT_EQ(group.alfa, 0.2f);
  // No frame has run since the group was added, so it must have kept the starting colours by the
  // time of the first change.
  group.ReimpostaValoriIniziali();
  EXPECT_EQ(first.color, Hex(0xFF0000, 0.5f));

  auto& pictures = object.Add<RandomSpriteCasuale>();
  pictures.listaSprite.resize(3);
  // The width serves as a mark to tell the three pictures apart.
  for (int i = 0; i < 3; ++i) pictures.listaSprite[i].size.x = float(i);
  pictures.indiceIniziale = 2;
  pictures.ciclo = pictures.onStart = true;
  Frame();
  EXPECT_EQ(first.picture.size.x, 2);
  // After the last picture, at index 2, the cycle begins again at index 0.
  pictures.CambiaSprite();
  EXPECT_EQ(first.picture.size.x, 0);
}

TEST_F(ComponentsTest, ScenesBeginByThemselves) {
  auto& bell = other.Add<Bell>();
  auto& trigger = AddObject().Add<EventoTrigger>();
  trigger.evento.Bind(&bell, &Bell::Ring);
  trigger.onEnable = true;
  // The component was already enabled when onEnable was set, so it has to be switched off and on
  // again for the setting to take effect.
  trigger.SetEnabled(false);
  trigger.SetEnabled(true);
  Frame();
  EXPECT_EQ(bell.rings, 2) << "when it was enabled, and on its first frame";

  SceneObject &android = AddObject(), &iPhone = AddObject(), &notIPhone = AddObject();
  android.Add<AttivaSePlatform>();
  iPhone.Add<AttivaSePlatform>().attivaSe = RuntimePlatform::IPhonePlayer;
  notIPhone.Add<DisattivaSePlatform>();
  Frame();
  EXPECT_TRUE(android.IsActive() && !iPhone.IsActive() && notIPhone.IsActive());

  // The component is given no name below, so the template is registered under the one it asks for
  // by default.
  Templates::Register("CrossPromotion", [](SceneObject& root) { root.AddChild("offer"); });
  auto& resource = object.Add<IstanziaRisorsa>();
  resource.Istanzia();
  ASSERT_TRUE(resource.oggettoIstanziato);
  EXPECT_TRUE(resource.oggettoIstanziato->Find("offer"));
  // A second reference, independent of the component's own field, shows that the object itself is
  // gone and not just forgotten.
  Ref<SceneObject> made = resource.oggettoIstanziato;
  resource.Distruggi();
  Frame();
  EXPECT_FALSE(made);

  FakePlatform platform;
  auto& link = object.Add<ApriLinkUrl>();
  link.url = "https://example.com/all";
  link.urlAndroid = "https://example.com/android";
  link.ApriLink();
  // Before this switch is set, the general address is opened even though a separate one for
  // Android is present.
  link.diversificaUrl = true;
  link.ApriLink();
  EXPECT_THAT(platform.opened, testing::ElementsAre("https://example.com/all", "https://example.com/android"));
}

// A component whose objects the scene forgot to set only writes a line to the log.
TEST_F(ComponentsTest, WithoutTheirObjectsTheyDoNothing) {
  TestStore store;
  Store::Get().SetString("ValutaApp_dataPrimoAccesso", "1");
  SceneObject& bare = AddObject("bare");
  auto& pool = bare.Add<PoolSystem>();
  auto& canvas = bare.Add<CameraDrawTexture>();
  auto& broken = bare.Add<RompiMesh>();
  auto& rating = bare.Add<ValutaApp>();
  bare.Add<VisualizzatoreTocchi>();
  bare.Add<JoystickMobile>();
  // The components get their first frames here with their references still empty, and must survive
  // them.
  Frames(2);
  EXPECT_FALSE(pool.Instantiate({}));
  canvas.telecameraCheDisegna = eye.Get<Camera>();
  // A camera is now set, but without creation at run time initialising must still leave the output
  // empty.
  canvas.creaAtRuntime = false;
  canvas.Inizializza();
  EXPECT_FALSE(canvas.Output());
  broken.Rompi();
  // With both requirements at 0, neither of them can be the reason for the refusal.
  rating.accensioniNecessarie = rating.giorniNecessari = 0;
  EXPECT_FALSE(rating.ChiediValutazione());
  rating.ValutaDopo();
  rating.ValutaNo();

  // A pool no longer grows when its original is gone.
  auto& spent = AddObject().Add<PoolSystem>();
  spent.oggetto = other;
  spent.numeroOggetti = 1;
  // The pool makes its single copy while the original still exists. That copy can be handed out
  // afterwards; the second request would need a new one and gets nothing.
  Frame();
  other.DestroyNow();
  EXPECT_TRUE(spent.Instantiate({}));
  EXPECT_FALSE(spent.Instantiate({}));
  Frame();
}

TEST_F(ComponentsTest, FrameRateIsSetOnceTheStartIsOver) {
  {
    // The block ends the app before the fixture is taken down.
    App app({.headless = true});
    AddObject().Add<SbloccaFPS>().maxFPS = 30;
    Frame(0.05);
    EXPECT_EQ(app.frameRate, 0);
    // The limit is still 0 after 0.05 seconds and must be in place after 0.2.
    Frames(3, 0.05);
    EXPECT_EQ(app.frameRate, 30);
  }
}

TEST_F(ComponentsTest, ForcesMoveBodiesAndTheirPieces) {
  Physics2D& physics = Physics2D::Get();
  Vec2 gravity = physics.gravity;
  // Without a choice of dimensions the setter works on Physics3D and leaves the 2D gravity as it
  // was.
  AddObject().Add<GravitySetter>();
  Frame();
  EXPECT_EQ(physics.gravity, gravity) << "that of space was meant";
  EXPECT_EQ(Physics3D::gravity, Vec3());
  auto& setter = AddObject().Add<GravitySetter>();
  setter.dimensioni = Dimensioni::Dimensione2D;
  Frame();
  EXPECT_EQ(physics.gravity, Vec2());
  // The 2D physics is shared, so its gravity is put back for whatever runs next.
  physics.gravity = gravity;

  object.Add<Collider3D>(Collider3D::Ball(0.5f));
  auto& body = object.Add<RigidBody3D>();
  auto& force = other.Add<ApplicaForzaCostante>();
  force.myRigid = body;
  // Gravity in space is zero by now, so the speed comes from this force: 10 per second, for 50
  // steps of 0.02 seconds, gives 10.
  force.SetGravita({0, 0, 10});
  Frames(50, 0.02);
  EXPECT_NEAR(body.velocity.z, 10, 0.3f);

  auto& breaking = other.Add<RompiMesh>();
  breaking.oggettoIntegro = object;
  breaking.oggettoRotto = AddObject("pieces");
  breaking.oggettoRotto->SetActive(false);
  auto& piece = breaking.oggettoRotto->AddChild("piece").Add<RigidBody3D>();
  Vec3 place = object.Position();
  // The pieces were created at the origin while the body flew on. Breaking it hides the whole
  // object, brings the pieces to its place and hands its speed on to them.
  breaking.Rompi();
  EXPECT_FALSE(object.IsActive());
  EXPECT_EQ(breaking.oggettoRotto->Position(), place);
  EXPECT_NEAR(piece.velocity.z, 10, 0.3f);
  BrenvikFramework::Blocca(piece);
  EXPECT_EQ(piece.velocity, Vec3());
}

TEST_F(ComponentsTest, HitsInSpaceRaiseEventsAndSound) {
  auto& player = AddObject().Add<AudioManager>();
  SceneObject &floor = AddObject("floor"), &cloud = AddObject("cloud");
  floor.Add<Collider3D>(Collider3D::Box({9, 1, 9}));
  cloud.SetPosition({0, 2, 0});
  // As a trigger it reports the ball but doesn't stop it, so the ball falls on to the floor.
  cloud.Add<Collider3D>(Collider3D::Ball(0.2f)).isTrigger = true;

  object.SetPosition({0, 4, 0});
  object.Add<Collider3D>(Collider3D::Ball(0.5f));
  auto& body = object.Add<RigidBody3D>();
  auto& sound = object.Add<SuonoCollisione>();
  // 480000 samples at 48000 per second last 10 seconds, so a sound that starts on impact is still
  // playing when the 2 seconds of the test are over.
  sound.suoni = {std::make_shared<AudioClip>(std::vector<std::int16_t>(480000), 1, 48000)};
  auto& callback = object.Add<TriggerCollisionCallback>();
  std::map<std::string, int> heard;
  // Gives an event a listener that counts under the given name. The map is captured by reference
  // and must outlive the listeners; a name not yet counted reads as 0.
  auto count = [&](auto& event, const char* name) { event.Add([&heard, name](auto&) { ++heard[name]; }); };
  count(callback.eventoTriggerEnter, "enter");
  count(callback.eventoTriggerStay, "stay");
  count(callback.eventoTriggerExit, "exit");
  count(callback.eventoCollisionEnter, "hit");
  count(callback.eventoCollisionStay, "touch");
  count(callback.eventoCollisionExit, "part");
  // Falling from 4 to the height of the cloud at 2 already gives a speed of about 6.3, the root of
  // 2 * 9.81 * 2, well above this threshold.
  callback.sogliaImpatto = 2;

  Physics3D::gravity = {0, -9.81f, 0};
  Frames(100, 0.02);
  EXPECT_EQ(heard["enter"], 1);
  EXPECT_GT(heard["stay"], 5);
  EXPECT_EQ(heard["exit"], 1);
  EXPECT_EQ(heard["hit"], 1);
  EXPECT_EQ(heard["touch"], 0) << "it lies still";
  EXPECT_TRUE(player.IsChannelPlaying(0));
  // Throws the resting ball upwards so that it leaves the floor, which must end the contact once.
  body.velocity = {0, 5, 0};
  Frames(5, 0.02);
  EXPECT_EQ(heard["part"], 1);
}

TEST_F(ComponentsTest, HitsAndMovementsAreHeard) {
  auto& player = AddObject().Add<AudioManager>();
  auto clip = std::make_shared<AudioClip>(std::vector<std::int16_t>(48000), 1, 48000);
  auto& sound = object.Add<SuonoCollisione>();
  sound.suoni = {clip};
  sound.tagConsentite = {"ball"};
  // Strong enough, but the other object doesn't carry the permitted tag yet. The next hit has the
  // tag and is too weak; 0.05 is just enough.
  sound.Impatto(5, other);
  other.tag = "ball";
  sound.Impatto(0.04f, other);
  EXPECT_FALSE(player.IsChannelPlaying(0));
  sound.Impatto(0.05f, other);
  EXPECT_TRUE(player.IsChannelPlaying(0));
  // The first sound still occupies channel 0, so this one goes to channel 1.
  AudioManagerExtensionMethod::Play(std::vector<Clip>{clip}, {.volume = 0.5f});
  EXPECT_TRUE(player.IsChannelPlaying(1));

  auto& source = AddObject().Add<AudioSource>();
  auto& motion = object.Add<SuonoVariaConVelocita>();
  motion.audioSource = source;
  motion.target = other;
  source.SetVolume(0);
  // Moves the target by the given way and runs one frame, so a way of 1 means a speed of 1 / 0.05
  // = 20.
  auto move = [&](float way) {
    other.SetPosition(other.Position() + Vec3{way, 0});
    Frame(0.05);
    return source.Volume();
  };
  EXPECT_EQ(move(0), 0) << "where it stood at first is no way";
  EXPECT_FLOAT_EQ(move(1), 0.25f) << "half of the way to half the volume";
  // The goal stops at full volume: from 0.25 half of the way to 1 gives 0.625. Standing still then
  // halves that to 0.3125.
  EXPECT_FLOAT_EQ(move(4), 0.625f);
  EXPECT_FLOAT_EQ(move(0), 0.3125f);
}
