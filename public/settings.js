// The settings of a deployment: everything in which one differs from another. The app is built once; to deploy it,
// put your values into the copy of this file that lies beside its index.html. What stands here is for the sandbox.
globalThis.settings = {
  // "brand": the app of this programme. "platform": the platform's own modules alone.
  edition: 'brand',

  // In a browser, a back end at another address than the app's must allow its calls (CORS). In its answers:
  //   Access-Control-Allow-Origin: the app's address
  //   Access-Control-Allow-Methods: GET, POST, PUT, PATCH, DELETE
  //   Access-Control-Allow-Headers: Authorization, Content-Type, X-Client-Time, X-Project-Ref, x-api-key,
  //     X-VYR-Program-Code, X-VYR-Channel, X-VYR-Fingerprint, X-VYR-OTP-Token, X-VYR-Presignup-id, X-VYR-Tracking-Id
  //   Access-Control-Expose-Headers: Location, X-Total-Count, X-Total-Count-Limited
  // Without the last line, lists end after their first page.

  // The loyalty platform. An empty baseUrl means the server that delivers the app.
  // pins: Base64 of the SHA-256 digests of the public keys that the server may have; none: any valid certificate.
  platform: { baseUrl: '', pins: [] },

  // The content management.
  cms: { baseUrl: '', pins: [], apiKey: 'sandbox-cms' },

  // The partner's gateway, with one key for each family of its paths.
  gateway: {
    baseUrl: '',
    pins: [],
    apiKeys: {
      '/me': 'sandbox-me',
      '/iamKey': 'sandbox-iam-key',
      '/iamToken': 'sandbox-iam-token',
      '/app-zurize': 'sandbox-zurize',
      '/appToMppa': 'sandbox-mppa',
    },
    // Other paths go without a key. Where your gateway has them below one of these families, say so, for instance
    // '/customer-transactions': '/appToMppa'.
    pathPrefixes: {},
  },

  // The programme's web sites: links to them open in the app.
  webSites: ['https://www.ruvo.example'],

  // baseUrl, apiKey: road distances to stations, after Google's distance matrix. Without a key they are as the crow flies.
  // tiles: the map under the stations, as vector tiles after the OpenMapTiles scheme. Their server must allow the
  // app's own addresses (CORS), in the stores' shells https://localhost and capacitor://localhost. attribution: whom
  // the map names, as its licence asks.
  maps: {
    baseUrl: '',
    apiKey: 'sandbox-maps',
    tiles: '/tiles/{z}/{x}/{y}.pbf',
    attribution: 'Natural Earth, GeoNames',
  },

  // The number that Apple's store has given the app. Empty: iPhones aren't told of newer versions.
  appStoreLookup: { appleId: '' },

  // The partner's page on which members link its card. It sends them back to <web site>/cards/add/return?code=…
  // Empty: the app doesn't offer it. And the path at which the gateway has the partner's offers; empty: there are none.
  partnerCard: { linkPage: '/partners/zurize/card', offersPath: '/app-zurize/me/offers' },

  // Google Pay: Google's script, https://pay.google.com/gp/p/js/pay.js, and the merchant's id there, which payments for
  // real need. Empty: the app doesn't offer it.
  googlePay: { script: '/wallet/pay.js', merchantId: '' },

  // Takes the reports of members who use the app in a browser and allow it, and has their remote configuration. Phones
  // have services of their own for both. An empty baseUrl: nothing is reported.
  outside: { baseUrl: '/outside' },
}
