"""How the heroes hold themselves, and the four who stand on the title and on signs."""
from figure import FLOOR, Figure, Hero
from motions import STANCES
from stills import Sitter

# When nothing happens and in good humour; by their eyes.
TEMPERS = {
    "round": (dict(left_arm=(-34, 96), head=4, lean=2), dict(left_arm=(-118, -42), head=8, lean=-2)),
    "keen": (dict(left_arm=(-40, 100), head=-4, lean=-2),
             dict(right_arm=(96, 30), left_arm=(-44, 104), lean=-6,
                                                               head=4)),
    "gentle": (dict(left_arm=(24, 92), head=-8, lean=4), dict(left_arm=(40, 104), head=-10, lean=8)),
    "sleepy": (dict(left_arm=(-22, 16), head=9, lean=-2), dict(left_arm=(-128, -70), head=12, lean=-6)),
}
BOLD = dict(lean=-8, head=8, right_arm=(130, 10), left_arm=(-70, 20), slide=-110, charge=0.9, wind=36,
            face="special5")
UPRIGHT = {"sword": -18, "club": -16}  # a blade held as in battle would not fit into the picture


def sitter(hero):
    def draw(c, pose, part):
        Figure(c, hero, pose, (pose.get("wind", 0), 0)).draw(part)
    held = dict(weapon=UPRIGHT.get(hero.weapon, 0), turn=0.5)
    calm, lively = ({**held, **pose} for pose in TEMPERS[hero.gaze])
    if hero.stance != "ready":
        calm = {**held, "head": calm["head"], **STANCES[hero.stance]}
    return Sitter(draw, calm, lively, BOLD, FLOOR - (FLOOR - 236) * hero.size, hero.size)


HEROES = tuple(map(Hero.of, (
    dict(hair="#3D4A7A", eyes="#3E8FD0", cloth="#2F5DA8", inner="#39415E", trim="#E8B64A", style="spiky",
         weapon="sword", cut="festival", wears=("headband", "plaster")),
    dict(hair="#E9C46A", eyes="#4FA36B", cloth="#3F8F6B", inner="#F3E9D2", trim="#C8553D", style="tail",
         weapon="bow", skirt=True, lashes=True, cut="festival", wears=("leaf",)),
    dict(hair="#B9A4E0", eyes="#9B5DE5", cloth="#6A4C93", inner="#F1EAF9", trim="#F28FA8", style="long",
         weapon="staff", skirt=True, lashes=True, cut="divided",
         wears=("clips", "lantern")),
    dict(hair="#B5493A", eyes="#D98324", cloth="#A63A3A", inner="#4A3B3B", trim="#EFD9A7", style="bob",
         weapon="spear", lashes=True, cut="trailing", wears=("small horns", "camellia")),
)))
