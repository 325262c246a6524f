"""Rewrites a CID-keyed OpenType font with one font dictionary and no subroutines. Outlines and widths stay the same.

FreeType keeps all subroutines of a font in memory, and 4 KB for each font dictionary at every size in use.
"""
import sys

from fontTools.ttLib import TTFont

font = TTFont(sys.argv[1], recalcBBoxes=False, recalcTimestamp=False)
cff = font["CFF "].cff
cff.desubroutinize()
top = cff.topDictIndex[0]

del top.FDArray.items[1:]
private = top.FDArray[0].Private
private.defaultWidthX, private.nominalWidthX = 1000, 0
top.FDSelect.gidArray = [0] * len(top.FDSelect.gidArray)

for name in font.getGlyphOrder():
    glyph = top.CharStrings[name]
    program = glyph.program
    # An outline may begin with its width, counted from a number in its old dictionary.
    first = next(i for i, word in enumerate(program) if isinstance(word, str))
    if first > {"rmoveto": 2, "hmoveto": 1, "vmoveto": 1, "endchar": 0}[program[first]]:
        del program[0]
    width = font["hmtx"][name][0]
    if width != private.defaultWidthX:
        program.insert(0, width)
    glyph.private, glyph.fdSelectIndex = private, 0

font.save(sys.argv[1])
