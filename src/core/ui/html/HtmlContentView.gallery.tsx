import type { Examples } from '../../../gallery/examples'
import { HtmlContentView } from './HtmlContentView'

const mail = `<h2>Im Januar</h2>
<p style="background-color: transparent">Auf jede Wäsche gibt es <b style="background: none">doppelte Punkte</b>.</p>
<table width="600" bgcolor="#ffffff"><tr><td>Premium-Wäsche</td><td align="right">7,99 €</td></tr></table>`

export default {
  'HtmlContentView, a mail': <HtmlContentView isPage html={mail} />,
  'HtmlContentView, words with a colour': (
    <HtmlContentView html='<p>Nur im <span style="color: #003399">Januar</span>, an <a href="/">allen Stationen</a></p>' />
  ),
} satisfies Examples
