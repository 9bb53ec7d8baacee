import { appendFileSync } from 'node:fs'
import type { App } from './app.ts'
import { edit, write } from './edit.ts'

const main = 'android/app/src/main'
const xml = (...lines: string[]) => `<?xml version="1.0" encoding="utf-8"?>\n${lines.join('\n')}\n`

export function completeAndroid(app: App) {
  const plugins = Object.values(app.plugins)
  const gradlePlugins = plugins.flatMap(({ androidGradlePlugin = {} }) => Object.entries(androidGradlePlugin))
  edit('android/build.gradle', {
    "classpath 'com.google.gms:google-services": `${gradlePlugins.map(([, library]) => `classpath '${library}'\n        `).join('')}classpath 'com.google.gms:google-services`,
  })
  appendFileSync('android/app/build.gradle', gradlePlugins.map(([id]) => `\napply plugin: '${id}'\n`).join(''))
  edit('android/app/build.gradle', {
    'versionCode 1': `versionCode ${app.build}`,
    'versionName "1.0"': `versionName "${app.version}"`,
  })
  edit(`${main}/res/values/strings.xml`, { [`"custom_url_scheme">${app.id}`]: `"custom_url_scheme">${app.scheme}` })
  edit(`${main}/res/values/styles.xml`, {
    '<item name="android:background">@drawable/splash</item>': `<item name="android:background">@drawable/splash</item>
        <item name="windowSplashScreenBackground">@color/ic_launcher_background</item>`,
  })
  edit(`${main}/AndroidManifest.xml`, {
    '<manifest xmlns:android="http://schemas.android.com/apk/res/android">':
      '<manifest xmlns:android="http://schemas.android.com/apk/res/android" xmlns:tools="http://schemas.android.com/tools">',
    'android:allowBackup="true"': `android:allowBackup="false"
        android:fullBackupContent="false"
        android:dataExtractionRules="@xml/data_extraction_rules"
        android:networkSecurityConfig="@xml/network_security_config"
        android:usesCleartextTraffic="false"`,
    // Another language of the app doesn't start it anew.
    '|locale|': '|locale|layoutDirection|',
    'android:launchMode="singleTask"': `android:launchMode="singleTask"
            android:screenOrientation="${app.orientation}"`,
    '</intent-filter>': `</intent-filter>
${intentFilter('android:scheme="@string/custom_url_scheme" android:host="open"')}
${app.webHosts.map((host) => intentFilter(`android:scheme="https" android:host="${host}"`, ' android:autoVerify="true"')).join('\n')}`,
    '</application>': `${plugins
      .flatMap(({ androidMetaData = {} }) => Object.entries(androidMetaData))
      .map(([name, value]) => {
        const kind = String(value).startsWith('@') ? 'resource' : 'value'
        return `    <meta-data android:name="${name}" android:${kind}="${value}" />\n    `
      })
      .join('')}</application>`,
    '</manifest>': `${Object.keys(app.ownPermissions)
      .map((name) => `    <uses-permission android:name="${name}" />\n`)
      .join('')}    <uses-feature android:name="android.hardware.camera" android:required="false" />
${app.unusedPermissions
  .map((name) => `    <uses-permission android:name="${name}" tools:node="remove" />\n`)
  .join('')}</manifest>`,
  })
  write(`${main}/res/xml/data_extraction_rules.xml`, extractionRules)
  write(`${main}/res/xml/network_security_config.xml`, networkSecurity(app.pins))
}

const intentFilter = (data: string, attributes = '') => `
            <intent-filter${attributes}>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data ${data} />
            </intent-filter>`

// Since Android 12, a move to a new phone takes app data along whatever `allowBackup` says.
const nothing = ['root', 'file', 'database', 'sharedpref', 'external']
  .map((domain) => `<exclude domain="${domain}" />`)
  .join('')
const extractionRules = xml(
  '<data-extraction-rules>',
  `    <cloud-backup>${nothing}</cloud-backup>`,
  `    <device-transfer>${nothing}</device-transfer>`,
  '</data-extraction-rules>',
)

export const networkSecurity = (pins: App['pins']) =>
  xml(
    '<network-security-config>',
    '    <base-config cleartextTrafficPermitted="false" />',
    ...[...pins].flatMap(([host, digests]) => [
      '    <domain-config>',
      `        <domain>${host}</domain>`,
      `        <pin-set>${digests.map((digest) => `<pin digest="SHA-256">${digest}</pin>`).join('')}</pin-set>`,
      '    </domain-config>',
    ]),
    '</network-security-config>',
  )
