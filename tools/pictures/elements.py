"""The seven elements: the sign and the colour of each."""

ELEMENTS = {"fire": ("火", "#D23B2A"), "water": ("水", "#2474CC"), "wind": ("木", "#2F9150"),
            "thunder": ("金", "#D6A212"), "earth": ("土", "#A8622A"),
            "holy": ("陽", "#FFF6DC"), "dark": ("陰", "#6A3AA6")}
