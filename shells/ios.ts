import { copyFileSync, readFileSync } from 'node:fs'
import plist, { type PlistObject } from 'plist'
import type { App } from './app.ts'
import { edit, write } from './edit.ts'

const root = 'ios/App/App'
const project = 'ios/App/App.xcodeproj/project.pbxproj'

export function completeIos(app: App) {
  edit(project, {
    'MARKETING_VERSION = 1.0': `MARKETING_VERSION = ${app.version}`,
    'CURRENT_PROJECT_VERSION = 1': `CURRENT_PROJECT_VERSION = ${app.build}`,
    // The first whose web view knows all that the app uses.
    'IPHONEOS_DEPLOYMENT_TARGET = 15.0': 'IPHONEOS_DEPLOYMENT_TARGET = 16.4',
    'TARGETED_DEVICE_FAMILY = "1,2"': 'TARGETED_DEVICE_FAMILY = 1',
    'CODE_SIGN_STYLE = Automatic;':
      'CODE_SIGN_STYLE = Automatic;\n\t\t\t\tCODE_SIGN_ENTITLEMENTS = App/App.entitlements;',
    'developmentRegion = en': 'developmentRegion = de',
    '\t\t\t\ten,\n': '\t\t\t\tde,\n',
  })
  addResource('PrivacyInfo.xcprivacy', 'text.xml', '7A1E5C0D2B8F4E63000000')
  addResource('GoogleService-Info.plist', 'text.plist.xml', '7A1E5C0D2B8F4E63000001')
  const plugins = Object.values(app.plugins)
  copyFileSync('shells/AppDelegate.swift', `${root}/AppDelegate.swift`)

  const { 'UISupportedInterfaceOrientations~ipad': _, ...info } = readPlist(`${root}/Info.plist`)
  write(
    `${root}/Info.plist`,
    plist.build({
      ...info,
      ...Object.assign({}, ...plugins.flatMap(({ ios, iosInfo }) => [ios, iosInfo])),
      CFBundleDevelopmentRegion: 'de',
      CFBundleURLTypes: [{ CFBundleURLName: app.id, CFBundleURLSchemes: [app.scheme] }],
      UISupportedInterfaceOrientations: [orientations[app.orientation]],
      NSAppTransportSecurity: { NSPinnedDomains: pinnedDomains(app.pins) },
    }),
  )
  write(
    `${root}/App.entitlements`,
    plist.build({
      ...Object.assign({}, ...plugins.map(({ iosEntitlements }) => iosEntitlements)),
      'com.apple.developer.associated-domains': app.webHosts.flatMap((host) => [
        `applinks:${host}`,
        `webcredentials:${host}`,
      ]),
    }),
  )
  write(
    `${root}/PrivacyInfo.xcprivacy`,
    plist.build({
      NSPrivacyTracking: false,
      NSPrivacyCollectedDataTypes: collected(),
      NSPrivacyAccessedAPITypes: reasons(plugins),
    }),
  )
}

const orientations = { portrait: 'UIInterfaceOrientationPortrait' }

export const readPlist = (file: string) => plist.parse(readFileSync(file, 'utf8')) as PlistObject

const pinnedDomains = (pins: App['pins']) =>
  Object.fromEntries(
    [...pins].map(([host, digests]) => [
      host,
      { NSPinnedLeafIdentities: digests.map((digest) => ({ 'SPKI-SHA256-BASE64': digest })) },
    ]),
  )

/** What reaches the back ends and the services outside, all under the member's number, and none of it for tracking. */
const data = {
  AppFunctionality: [
    'Name',
    'EmailAddress',
    'PhoneNumber',
    'PhysicalAddress',
    'PaymentInfo',
    'PurchaseHistory',
    'PreciseLocation',
    'UserID',
    'DeviceID',
  ],
  Analytics: ['ProductInteraction', 'CrashData', 'PerformanceData'],
}
const collected = () =>
  Object.entries(data).flatMap(([purpose, types]) =>
    types.map((type) => ({
      NSPrivacyCollectedDataType: `NSPrivacyCollectedDataType${type}`,
      NSPrivacyCollectedDataTypeLinked: true,
      NSPrivacyCollectedDataTypeTracking: false,
      NSPrivacyCollectedDataTypePurposes: [`NSPrivacyCollectedDataTypePurpose${purpose}`],
    })),
  )

/** Apple asks why an app uses some of the system's functions, and knows the reasons by codes. */
function reasons(plugins: readonly App['plugins'][string][]) {
  const codes = new Map<string, Set<string>>()
  for (const { iosRequiredReasons = {} } of plugins)
    for (const [type, code] of Object.entries(iosRequiredReasons))
      codes.set(type, (codes.get(type) ?? new Set()).add(code))
  return [...codes].map(([type, used]) => ({
    NSPrivacyAccessedAPIType: type,
    NSPrivacyAccessedAPITypeReasons: [...used],
  }))
}

/** Xcode takes into the app only files that its project names, in four places. `id` is any that it hasn't yet. */
function addResource(name: string, type: string, id: string) {
  edit(project, {
    '/* End PBXBuildFile section */': `\t\t${id}01 /* ${name} in Resources */ = {isa = PBXBuildFile; fileRef = ${id}02 /* ${name} */; };\n/* End PBXBuildFile section */`,
    '/* End PBXFileReference section */': `\t\t${id}02 /* ${name} */ = {isa = PBXFileReference; lastKnownFileType = ${type}; path = ${name}; sourceTree = "<group>"; };\n/* End PBXFileReference section */`,
    '/* Info.plist */,\n': `/* Info.plist */,\n\t\t\t\t${id}02 /* ${name} */,\n`,
    '/* Assets.xcassets in Resources */,\n': `/* Assets.xcassets in Resources */,\n\t\t\t\t${id}01 /* ${name} in Resources */,\n`,
  })
}
