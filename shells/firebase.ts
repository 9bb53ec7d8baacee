import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import plist from 'plist'

const files = {
  'google-services.json': 'android/app/google-services.json',
  'GoogleService-Info.plist': 'ios/App/App/GoogleService-Info.plist',
}

/**
 * The two files with which Firebase knows the app. They lie beside the settings of a deployment. Without any, the app
 * doesn't start: the sandbox's name a project that doesn't exist, so that only push messages and measuring fail.
 */
export function firebaseFiles(appId: string, deployment: string) {
  const none = sandbox(appId)
  return Object.entries(files).map(([name, to]) => {
    const file = join(deployment, name)
    return [to, existsSync(file) ? readFileSync(file) : none[name as keyof typeof files]] as const
  })
}

function sandbox(appId: string) {
  const [sender, key, project] = ['000000000000', `A${'0'.repeat(38)}`, 'sandbox']
  const android = {
    project_info: { project_number: sender, project_id: project },
    client: [
      {
        client_info: {
          mobilesdk_app_id: `1:${sender}:android:0000000000000000`,
          android_client_info: { package_name: appId },
        },
        api_key: [{ current_key: key }],
      },
    ],
    configuration_version: '1',
  }
  const ios = {
    GOOGLE_APP_ID: `1:${sender}:ios:0000000000000000`,
    GCM_SENDER_ID: sender,
    API_KEY: key,
    PROJECT_ID: project,
    BUNDLE_ID: appId,
    PLIST_VERSION: '1',
  }
  return { 'google-services.json': JSON.stringify(android, null, 2), 'GoogleService-Info.plist': plist.build(ios) }
}
