import type { Examples } from '../../../gallery/examples'
import { HtmlContentView } from './HtmlContentView'

const mail = `<h2>Im Januar</h2>
<p style="background-color: transparent">Auf jede Wäsche gibt es <b style="background: none">doppelte Punkte</b>.</p>
<table width="600" bgcolor="#ffffff"><tr><td>Premium-Wäsche</td><td align="right">7,99 €</td></tr>
<tr><td colspan="2"><button style="color: #fff">Station finden</button></td></tr></table>
<table bgcolor="transparent"><tr><td>Bis zum 31. Januar</td></tr></table>`

const coloured = `<p>Nur im <span style="color: #003399">Januar</span>, an <a href="/" style="color: #003399">allen Stationen</a></p>
<button style="color: #fff">Station finden</button>`

export default {
  'HtmlContentView, a mail': <HtmlContentView isPage html={mail} />,
  'HtmlContentView, words with a colour': <HtmlContentView html={coloured} />,
} satisfies Examples
