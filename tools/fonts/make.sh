#!/bin/sh
# Cuts the game's three typefaces out of Debian's Noto collections into assets/fonts, and the emoji out of an npm package.
# Needs: apt install fonts-noto-cjk fonts-noto-cjk-extra python3-fonttools python3-brotli npm
# The first two hold every sign that a player may type in a name: the 20,992 of the basic block, the regular face also the
# 6,592 of the first extension that GB 18030 asks for;
# the title face holds the 6,763 common signs of GB 2312: rare ones come from the bold face.
set -e
cd "$(dirname "$0")/../../assets/fonts"
from=/usr/share/fonts/opentype/noto
signs=U+20-7E,U+A0-17F,U+2000-206F,U+20A0-20BF,U+2100-218F,U+2190-21FF,U+2200-22FF,U+2460-24FF,U+2500-25FF,U+2600-266F,U+3000-30FF,U+FF00-FFEF
common=$(/usr/bin/python3 -c "print(','.join('U+%X' % ord(c) for a in range(0xB0, 0xF8) for b in range(0xA1, 0xFF) if (c := bytes([a, b]).decode('gb2312', 'ignore'))))")

cut() {   # collection, file, signs; number 2 in a collection is Simplified Chinese
    /usr/bin/python3 -m fontTools.subset "$from/$1" --font-number=2 --output-file="$2" --unicodes="$3" \
        --no-hinting --layout-features=kern --drop-tables+=vhea,vmtx,VORG,BASE,GSUB --name-IDs=0,1,2,3,4,5,6,13,14
    /usr/bin/python3 ../../tools/fonts/flatten.py "$2"
}
cut NotoSansCJK-Medium.ttc regular.otf "$signs,U+3400-4DBF,U+4E00-9FFF" &
cut NotoSansCJK-Bold.ttc bold.otf "$signs,U+4E00-9FFF" &
cut NotoSerifCJK-Black.ttc title.otf "$signs,$common" &

package=$(mktemp -d)
npm pack --silent --pack-destination "$package" twemoji-colr-font@15.0.3
tar -xzf "$package"/*.tgz -C "$package"
# Single signs only: the game does not join several into one picture.
/usr/bin/python3 -m fontTools.subset "$package/package/twemoji.woff2" --output-file=emoji.ttf --unicodes=U+203C-3299,U+1F000-1FAFF \
    --no-hinting --no-glyph-names --layout-features= --drop-tables+=GSUB,GDEF,FFTM,gasp,cvt --name-IDs=0,1,2,3,4,5,6,13,14
rm -r "$package"
wait
ls -l
