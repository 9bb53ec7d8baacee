import styles from './StartupFailed.module.css'

/** Stands alone: no part of the app can start in a browser that lets the page keep nothing. */
export function sayStorageBlocked() {
  document.getElementById('app')!.innerHTML = `
    <main class="${styles.screen}">
      <h1>Die App darf hier nichts speichern</h1>
      <p>Ohne Cookies und Websitedaten kann sie dich nicht einloggen und deine Karte nicht zeigen. Erlaub sie für diese
        Seite in den Einstellungen deines Browsers, und versuch es noch einmal.</p>
      <button type="button">Erneut versuchen</button>
    </main>`
  document.querySelector('button')!.onclick = () => location.reload()
}
