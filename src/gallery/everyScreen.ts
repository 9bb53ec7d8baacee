import { BehaviorSubject } from 'rxjs'
import { moduleList } from '../app/modules'
import { readSettings } from '../app/settings'
import {
  actionsSheet,
  errorDialog,
  errorSheet,
  questionDialog,
  questionSheet,
  successSheet,
} from '../core/dialogs/routes'
import type { Module } from '../core/module'
import { NavigationService } from '../core/navigation/navigationService'
import type { Route, Sheet } from '../core/navigation/route'
import * as reference from '../core/reference/pickers/sheets'
import { services } from '../core/services'
import { filter } from '../core/ui/filters/listFilter'
import { search } from '../core/ui/lists/searchSource'
import { commentsPicker, cropPhoto, datePicker, dateTimePicker } from '../core/ui/pickers/sheets'
import * as auctions from '../modules/auctions/routes'
import { OtpRequiredError, otp } from '../modules/authorization/oneTimeCode'
import * as authorization from '../modules/authorization/routes'
import { benefitDetails } from '../modules/benefits/routes'
import type { CmsFaqItemDatabaseModel } from '../modules/cms/faqs'
import * as cms from '../modules/cms/routes'
import * as coupons from '../modules/coupons/routes'
import * as customer from '../modules/customer/routes'
import { extIdentifierAdd } from '../modules/identifiers/routes'
import { invitationDetails } from '../modules/invitations/routes'
import * as locations from '../modules/locations/routes'
import { stationFilter } from '../modules/locations/stationFilter'
import { LotteryRegistrationResult } from '../modules/lotteries/registrationResult'
import * as lotteries from '../modules/lotteries/routes'
import { messageDetails } from '../modules/messages/routes'
import * as offers from '../modules/offers/routes'
import { orderDetails } from '../modules/orders/routes'
import * as payments from '../modules/payments/routes'
import { pointsOperation } from '../modules/points/routes'
import * as refueling from '../modules/refueling/routes'
import { registrationSteps } from '../modules/registration/routes'
import { rewardsFilter } from '../modules/rewards/rewardsFilter'
import { rewardsSearch } from '../modules/rewards/rewardsSearch'
import * as rewards from '../modules/rewards/routes'
import { stampDetails } from '../modules/stamps/routes'
import * as surveys from '../modules/surveys/routes'
import { extTransactionsFilter, transactionDetails } from '../modules/transactions/routes'

type Kind<A> = Route<A, never> | Sheet<A, never>
const example = <A>(kind: Route<A, unknown> | Sheet<A, unknown>, args: A) => [(kind as Kind<A>).path, args] as const

const photo =
  '<svg xmlns="http://www.w3.org/2000/svg" width="600" height="450"><path fill="#b1d3ff" d="M0 0h600v450H0z"/></svg>'
const lottery = { code: 'RUVO_Q_2027_1' }
const station = { locationCode: '1001', terminalCode: 'DE1001_APP' }
const charge = {
  paymentMethodId: 'pm-7f3a1c',
  amount: 1250,
  currency: 'EUR',
  transactionName: 'ORDER',
  transactionId: '61034',
}

/** What screens and sheets open with that need something. All of it is Erika Mustermann's. */
const examples = new Map<string, unknown>([
  example(auctions.auctionDetails, { auctionCode: 'AUCTION_BIKE' }),
  example(auctions.auctionBid, { auctionCode: 'AUCTION_DASHCAM' }),
  example(auctions.auctionBidConfirm, { auctionCode: 'AUCTION_DASHCAM', points: 900 }),
  example(auctions.auctionBidSuccess, { auctionCode: 'AUCTION_DASHCAM' }),
  example(authorization.activateSessionFailed, { error: new Error('No answer') }),
  example(authorization.extAuthorizationPassword, { login: 'erika.mustermann@example.com' }),
  example(authorization.extAuthorizationPasswordExpired, { login: 'erika.mustermann@example.com' }),
  example(authorization.extAuthorizationEmailNotConfirmed, { login: 'erika.mustermann@example.com' }),
  example(authorization.authorizationForgotPasswordSet, { code: '1', username: 'erika', isMigrated: false }),
  example(authorization.authorizationEmailConfirmation, { code: '1', username: 'erika' }),
  example(otp, {
    action: async () => undefined,
    error: new OtpRequiredError('OTP_REQUIRED', null),
    recipient: '+49 170 *** 89',
  }),
  example(benefitDetails, { benefitPoolDefinitionId: 21, rewardCode: 'BENEFIT_WASH' }),
  example(cms.page, { alias: 'terms' }),
  example(cms.htmlFile, { fileId: 'accessibility', title: 'Preisliste' }),
  example(cms.consent, { title: 'Datenschutz', alias: 'gdpr' }),
  example(cms.consentAccept, { title: 'Datenschutz', alias: 'gdpr', acceptLabel: 'Zustimmen' }),
  example(cms.imagePreview, { image: new Blob([photo], { type: 'image/svg+xml' }), title: 'Waschanlage' }),
  example(cms.faq, { alias: 'faq' }),
  example(cms.faqDetails, {
    item: {
      question: 'Wann verfallen meine Punkte?',
      answer: '<p>Nach <b>36 Monaten</b>.</p>',
    } as CmsFaqItemDatabaseModel,
  }),
  example(coupons.couponDetails, { couponId: 1_002_340 }),
  example(coupons.couponBarcode, { couponId: 1_002_340 }),
  example(coupons.couponsChoose, { multiple: true }),
  example(customer.customerAddressChoose, { withNames: true }),
  example(customer.customerAttributeDateChange, { code: 'INSPECTION' }),
  example(customer.customerAttributeDateTimeChange, { code: 'REMINDER' }),
  example(customer.customerAttributeDecimalChange, { code: 'CONSUMPTION' }),
  example(customer.customerAttributeFlagChange, { code: 'TRAILER' }),
  example(customer.customerAttributeIntegerChange, { code: 'MILEAGE' }),
  example(customer.customerAttributeListChange, { code: 'INTERESTS' }),
  example(customer.customerAttributeTextChange, { code: 'LICENCE_PLATE' }),
  example(customer.customerSecurityQuestionChange, { editing: true, questionId: 1 }),
  example(extIdentifierAdd, { code: 'ZC-0' }),
  example(invitationDetails, { invitationId: 88_012 }),
  example(locations.locationDetails, { locationId: 4711, openExpanded: false }),
  example(locations.locationsFilter, {
    filter: stationFilter('stations', 'locations.list.filters', 'Locations')(50_000, undefined),
  }),
  example(locations.locationDetection, { showChooseButton: true }),
  example(lotteries.lotteryDetails, lottery),
  example(lotteries.lotteryPrizes, lottery),
  example(lotteries.lotteryCoupon, lottery),
  example(lotteries.lotteryGamificationSpinningWheel, { code: 'RUVO_M_WHEEL' }),
  example(lotteries.lotteryGamificationScratch, { code: 'RUVO_M_SCRATCH' }),
  example(lotteries.lotteryRegisterWon, {
    ...lottery,
    result: new LotteryRegistrationResult({ lotteryCode: lottery.code }),
  }),
  example(lotteries.lotteryRegisterLost, lottery),
  example(lotteries.lotteryRegisterJoined, lottery),
  example(messageDetails, { messageId: 7003 }),
  example(offers.offerDetails, { offerCode: 'OFFER_WASH_5' }),
  example(offers.extExternalOfferDetails, { offerCode: 'Z1001' }),
  example(offers.extExternalOfferConsents, { offerCode: 'Z1001' }),
  example(orderDetails, { orderId: 61_034 }),
  example(payments.paymentMethodDetails, { methodId: 'pm-7f3a1c' }),
  example(payments.paymentCharge, { chargeData: charge }),
  example(payments.paymentChargeFailure, { chargeData: charge }),
  example(payments.paymentAuthorization, { paymentId: 'pay-70031', operationType: 'RefuelingAtPump' }),
  example(payments.worldlineCardHostedTokenizationAdd, { merchantId: 'wl-ruvo-de' }),
  example(payments.paymentMethodChoose, {}),
  example(payments.paymentMerchantChoose, {}),
  example(payments.worldlineCardSdkTokenizationAdd, { merchantId: 'wl-ruvo-de' }),
  example(payments.worldlineDigitalAdd, { type: 'GOOGLE_PAY', merchantId: 'wl-ruvo-de' }),
  example(payments.paymentMethodNextAction, { methodId: 'pm-asked', nextActionType: 'redirect_url' }),
  example(pointsOperation, { type: 'P' }),
  example(refueling.refuelingAtPumpSetup, station),
  example(refueling.refuelingAtPumpStatus, { mobileTransactionId: 880_231, startedFromSetup: false }),
  example(refueling.refuelingIndoorStatus, { mobileTransactionId: 880_231, startedFromSetup: false }),
  example(refueling.refuelingIndoorSetup, {}),
  example(registrationSteps, {
    formData: { values: { email: 'erika@example.com' } as never, validators: {}, steps: ['CREDENTIALS'], quick: true },
  }),
  example(rewards.rewardDetails, { rewardCode: 'THERMO_MUG' }),
  example(rewards.rewardsCategoryDetails, { categoryCode: 'R_TRAVEL', filter: new BehaviorSubject(rewardsFilter()) }),
  example(rewards.rewardsBasketSuccess, { orderId: 61_034 }),
  example(rewards.rewardAddToBasketSuccess, { rewardCode: 'THERMO_MUG' }),
  example(rewards.extRewardInquiryChoose, station),
  example(stampDetails, { code: 'STAMPS_COFFEE' }),
  example(surveys.surveyFill, { surveyCode: 'SURVEY_APP' }),
  example(surveys.extSatisfactionSurveyFill, { surveyCode: 'SATISFACTION', locationCode: '1001' }),
  example(surveys.extSatisfactionSurvey, { surveyCode: 'SATISFACTION', locationCode: '1001' }),
  example(transactionDetails, { transactionId: 5_520_118 }),
  example(refueling.extRefuelingReceipt, { transactionId: 880_231 }),
  example(extTransactionsFilter, { filter: rewardsFilter() }),
  example(filter, { filter: rewardsFilter() }),
  example(search, { source: rewardsSearch as never }),
  example(reference.countryPicker, {}),
  example(reference.securityQuestionPicker, {}),
  example(reference.charityOrganizationPicker, {}),
  example(reference.regionPicker, { countryCode: 'DE' }),
  example(reference.dictionaryItemPicker, { dictionaryCode: 'GENDERS', title: 'Geschlecht' }),
  example(reference.dictionaryItemSearch, { dictionaryCode: 'CITIES', title: 'Stadt' }),
  example(reference.assignmentAttributePicker, { code: 'CAR', subAttributeCode: 'CAR_FUEL' }),
  example(datePicker, { title: 'Geburtsdatum' }),
  example(dateTimePicker, { title: 'Abholung' }),
  example(commentsPicker, { title: 'Kommentar' }),
  example(cropPhoto, { photo: new Blob([photo], { type: 'image/svg+xml' }), side: 160 }),
  example(errorDialog, { error: new Error('No answer') }),
  example(errorSheet, { error: 'Deine Karte kann gerade nicht entfernt werden.' }),
  example(successSheet, { message: 'Dein Name wurde geändert.' }),
  example(questionDialog, { message: 'Möchtest du dich wirklich ausloggen?', destructive: true }),
  example(questionSheet, { title: 'Ausloggen', message: 'Möchtest du dich wirklich ausloggen?' }),
  example(actionsSheet, { title: 'Profilbild', items: [{ label: 'Foto aufnehmen', primary: true }] }),
])

/** Those that only lead on: nobody looks at them. */
const passages = ['/authorization-loading']

const kindsIn = (modules: readonly Module[]) =>
  new Map<string, Route<never> | Sheet<never, unknown>>([
    ...modules.flatMap(({ pages = [] }) => pages.map(({ route }) => [route.path, route] as const)),
    ...modules.flatMap(({ sheets = [] }) => sheets.map(({ sheet }) => [sheet.path, sheet] as const)),
  ])

const { edition } = readSettings()
const kinds = kindsIn(moduleList(edition))
/** What the brand has put its own in place of. */
const replaced = kindsIn(moduleList('brand').slice(moduleList('platform').length))

const everyScreen = {
  /** Of all that any feature has registered; in the platform's edition, of what looks otherwise there. */
  paths: [...kinds.keys()].filter((path) => !passages.includes(path) && (edition === 'brand' || replaced.has(path))),
  open(path: string) {
    const navigation = services.get(NavigationService)
    const kind = kinds.get(path)!
    const args = examples.get(path)
    if ('dialog' in kind) navigation.showSheet(kind as Sheet<unknown, unknown>, args)
    else navigation.openPage({ route: kind, args, transition: 'none' })
  },
  /** All but the first page. */
  close() {
    for (const layer of services.get(NavigationService).layers().slice(1).toReversed()) layer.close()
  },
}
Object.assign(globalThis, { everyScreen })
