// @ts-nocheck: GNOME's JavaScript runs it, whose modules have no types.
import Gdk from 'gi://Gdk?version=3.0'
import Gio from 'gi://Gio'
import GLib from 'gi://GLib'
import Gtk from 'gi://Gtk?version=3.0'
import WebKit from 'gi://WebKit2?version=4.1'

// A phone's screen with Safari's engine, where taps are real: a browser that is automated lets pages open windows and
// choose files that Safari refuses them. Each line that comes in is a command, each that goes out its answer.

const [profile] = ARGV
const [width, height] = [390, 844]

// It picks a free display, and ends with the window, however that ends.
const screen = Gio.Subprocess.new(
  ['Xvfb', '-displayfd', '1', '-terminate', '-nolisten', 'tcp', '-screen', '0', `${width}x${height}x24`],
  Gio.SubprocessFlags.STDOUT_PIPE | Gio.SubprocessFlags.STDERR_SILENCE,
)
const [display] = new Gio.DataInputStream({ base_stream: screen.get_stdout_pipe() }).read_line_utf8(null)
GLib.setenv('DISPLAY', `:${display}`, true)
// Else the window takes no taps but a mouse's.
GLib.setenv('GDK_CORE_DEVICE_EVENTS', '1', true)
Gtk.init(null)

const web_context = new WebKit.WebContext({
  website_data_manager: new WebKit.WebsiteDataManager({ base_data_directory: profile, base_cache_directory: profile }),
})
web_context.set_preferred_languages(['de-DE'])
const positions = web_context.get_geolocation_manager()
positions.connect('start', () => {
  // At the pumps of a station.
  positions.update_position(new WebKit.GeolocationPosition(50.8871, 7.0603, 10))
  return true
})

// Only one shows, and the others know it, as on a phone.
const views = new Gtk.Stack({ visible: true })
const otherApp = new Gtk.Label({ visible: true })
views.add(otherApp)
const pages = []
const page = () => pages.at(-1)
let photo
/** On the script that runs. */
let giveUp = () => {}

function open(view) {
  view.show()
  views.add(view)
  views.set_visible_child(view)
  pages.push(view)
  view.connect('create', () => open(new WebKit.WebView({ related_view: view })))
  view.connect('close', () => {
    pages.splice(pages.indexOf(view), 1)
    view.destroy()
    views.set_visible_child(page())
  })
  // As an iPhone does when it has ended a page.
  view.connect('web-process-terminated', () => {
    giveUp('The page has ended')
    view.reload()
  })
  view.connect('permission-request', (_, request) => {
    request.allow()
    return true
  })
  view.connect('run-file-chooser', (_, request) => {
    request.select_files([photo])
    return true
  })
  return view
}

// The oldest iPhones that run the app lack these.
const lacking = `
  const lacks = (owner, ...names) => names.forEach((name) => delete owner[name])
  lacks(URL, 'canParse', 'parse')
  lacks(Promise, 'try', 'withResolvers')
  lacks(Object, 'groupBy')
  lacks(Map, 'groupBy')
  lacks(Set.prototype, 'union', 'intersection', 'difference', 'isSubsetOf', 'isSupersetOf', 'isDisjointFrom')
  lacks(Object.getPrototypeOf(Object.getPrototypeOf([].values())), 'map', 'filter', 'take', 'drop', 'some', 'every', 'find', 'toArray')
  lacks(AbortSignal, 'any')
  lacks(Uint8Array, 'fromBase64', 'fromHex')
  lacks(Uint8Array.prototype, 'toBase64', 'toHex')
  lacks(Response.prototype, 'bytes')
  lacks(Element.prototype, 'checkVisibility')
  lacks(HTMLElement.prototype, 'popover', 'showPopover', 'hidePopover')`
const user_content_manager = new WebKit.UserContentManager()
const { TOP_FRAME } = WebKit.UserContentInjectedFrames
const { START } = WebKit.UserScriptInjectionTime
user_content_manager.add_script(new WebKit.UserScript(lacking, TOP_FRAME, START, null, null))

const window = new Gtk.Window({ default_width: width, default_height: height, decorated: false })
window.add(views)
window.show()
open(new WebKit.WebView({ web_context, user_content_manager }))

function press(button, x, y) {
  for (const type of [Gdk.EventType.BUTTON_PRESS, Gdk.EventType.BUTTON_RELEASE])
    Gdk.test_simulate_button(page().get_window(), x, y, button, 0, type)
}

const commands = {
  open: (address) => page().load_uri(address),
  run: (script) =>
    new Promise((resolve, reject) => {
      giveUp = reject
      page().call_async_javascript_function(script, -1, null, null, null, null, (view, result) => {
        try {
          resolve(JSON.parse(view.call_async_javascript_function_finish(result).to_json(0)))
        } catch (error) {
          reject(error)
        }
      })
    }),
  tap: (x, y) => press(1, x, y),
  /** One step of a wheel, to the right. */
  scroll: (x, y) => press(7, x, y),
  type(text) {
    page().execute_editing_command('SelectAll')
    page().execute_editing_command_with_argument('InsertText', text)
  },
  takePhoto(file) {
    photo = file
  },
  close: () => page().try_close(),
  back: () => page().go_back(),
  leave: () => views.set_visible_child(otherApp),
  comeBack: () => views.set_visible_child(page()),
}

const input = new Gio.DataInputStream({ base_stream: new Gio.UnixInputStream({ fd: 0 }) })
const loop = new GLib.MainLoop(null, false)
function listen() {
  input.read_line_async(0, null, async (_, result) => {
    let line = null
    try {
      line = input.read_line_finish_utf8(result)[0]
    } catch {}
    // The test has ended, or been killed.
    if (line === null) return loop.quit()
    listen()
    const { id, command, args } = JSON.parse(line)
    const answer = await Promise.resolve(args)
      .then((args) => commands[command](...args))
      .then(
        (answer) => ({ answer }),
        (error) => ({ error: String(error) }),
      )
    print(JSON.stringify({ id, ...answer }))
  })
}
listen()
loop.run()
